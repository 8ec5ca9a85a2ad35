/*
 * Shows a random tip over a progress bar until loading is done. `showmenu` loads the screen, picks
 * the tip and lays its shadows; then either `update` moves the bar or the caller does through
 * `SetPercent`, ending with `closemenu`. Both ways fade out into `CloseCallBack`, which unloads.
 */
#include "game/ui/loading/UI_Loading.h"

#include "MainScene.h"
#include "base/JsonView.h"
#include "game/data/TableReader.h"
#include "game/map/CMap.h"
#include "game/ui/kit/kit.h"
#include "game/ui/loading/AWTextureFilter.h"
#include "game/ui/loading/Texture2DMutable.h"

using namespace eng::act;

eng::UiLayer* UI_Loading::stage() const {
    return hub().rootLayer->child<eng::UiLayer>(MainScene::TopLayerTag);
}

void UI_Loading::initcontrols() {
    bar = ui[10];
    lines[0] = ui[20];
    lines[1] = ui[30];
    shadows[0] = ui[21];
    shadows[1] = ui[31];
    picture = ui[40];
}

void UI_Loading::InitGameLoading() {
    if (!tips.empty()) return;
    const Json::Value table = readTable("table/loading.bct");
    for (JsonView tip : JsonView(table)) tips[tip["id"].integer()] = {tip["str1"].text(), tip["str2"].text()};
}

void UI_Loading::showmenu(bool advances) {
    if (!show()) return;
    // A fade under way would still end in `CloseCallBack` and unload the screen just reopened.
    ui->stop(); // it may be closing
    ui->setOpacity(255);
    InitGameLoading();
    srand48(eng::clk::sec() % 3600);
    lrand48();
    // Ids run from 1 to 10; one missing from the table leaves the texts as they were. This comes
    // before the shadows, which are drawn from the labels' text.
    showTip(int(lrand48() % 10) + 1);
    fill(bar, progress = 0);
    selfAdvancing = advances;
    CMap* map = hub().map;
    if (!advances && map && map->m_pRoot) map->m_pRoot->setVisible(false);
    for (const View& shadow : shadows) {
        shadow->skin()->removeChildren();
        DoMutalbe(shadow.as<eng::Label>(), eng::Image::Centre); // at an edge it would bleed into the other
    }
}

void UI_Loading::showTip(int id) {
    const auto tip = tips.find(id);
    if (tip == tips.end()) return;
    picture.picture("loading/" + std::to_string(id) + ".png");
    for (const View& first : {lines[0], shadows[0]}) first.text(tip->second.first);
    for (const View& second : {lines[1], shadows[1]}) second.text(tip->second.second);
    for (const View& part : {picture, lines[0], lines[1], shadows[0], shadows[1]}) {
        part->setOpacity(0);
        part->play(fadeIn(0.5f));
    }
}

void UI_Loading::fill(View bar, int percent) {
    bar.percent(percent);
    // The knob's x counts from the bar's middle: on a bar 400 wide, 75 percent gives (0.75 - 0.5)
    // * 400 = 100.
    bar[2]->setPos({(float(percent) / 100 - 0.5f) * bar->size().w, bar[2]->pos().y});
}

void UI_Loading::SetPercent(int percent) { fill(bar, progress = percent); }

void UI_Loading::update() {
    if (!selfAdvancing || !ui) return;
    if (progress >= 100) {
        // Cleared first, or each tick during the fade would start another. From 0 the bar is full
        // after ten ticks and the eleventh closes.
        selfAdvancing = false;
        return closemenu();
    }
    fill(bar, progress = std::min(progress + 10, 100));
}

void UI_Loading::closemenu() {
    ui->play(seq({fadeOut(0.3f), call([this] { CloseCallBack(); })}));
}

void UI_Loading::CloseCallBack() {
    unload();
    selfAdvancing = false;
    // After `unload`, so that this screen's own pictures can be among the unused.
    eng::textures::dropUnused();
}

std::vector<eng::Sprite*> UI_Loading::DoMutalbe(eng::Label* label, int alignment) {
    const eng::Size size = label->size();
    auto* image = eng::make<eng::Image>();
    auto* blurred = eng::make<Texture2DMutable>();
    if (!image->drawText(label->text(), label->font(), label->fontSize(), int(size.w) + 30, int(size.h) + 40,
                         alignment) ||
        !blurred->initWithImage(image))
        return {};
    AWTextureFilter::blur(blurred, 20);
    std::vector<eng::Sprite*> shadows;
    for (int i = 0; i < 3; ++i) { // one is too pale
        auto* shadow = eng::make<eng::Sprite>(blurred);
        shadow->setColor(eng::Color::Black);
        // The canvas is 30 wider than the label, so right-aligned text ends 15 beyond the label's
        // edge; moving the sprite back by 15 makes them meet.
        shadow->setPos({size.w / 2 - (alignment == eng::Image::Right ? 15 : 0), size.h / 2});
        label->textNode()->addChild(shadow);
        shadows.push_back(shadow);
    }
    return shadows;
}
