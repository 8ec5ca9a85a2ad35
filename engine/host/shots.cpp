/*
 * Draws each layout file of the package into PNG files with a Rig around an empty App. Every
 * layout gets a fresh scene; `reveal` prepares its tree and gathers the hidden parts, which are
 * then shown one at a time over the whole.
 */
#include "engine/host/shots.h"

#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/host/App.h"
#include "engine/host/Rig.h"
#include "engine/scene/Layer.h"
#include "engine/scene/Stage.h"
#include "engine/ui/LayoutSource.h"
#include "engine/ui/ui.h"

#include <filesystem>

namespace eng {

// Shows templates and empty labels, and lists the hidden parts that have something to show.
static void reveal(Widget* widget, std::vector<Widget*>& hidden) {
    if (auto* label = dynamic_cast<Label*>(widget); label && label->text() == " ")
        label->setText(std::to_string(label->tag()));
    // Walks a copy, because setTemplate(false) moves the node out of this very list and into the
    // children.
    for (Node* node : std::vector<Node*>(widget->templates())) {
        node->setTemplate(false);
        node->setVisible(true);
    }
    // Former templates are among the children by now, and visible, so they don't count as hidden.
    for (Node* node : widget->children()) {
        auto* child = static_cast<Widget*>(node);
        if (!child->visible() && !child->children().empty()) hidden.push_back(child);
        reveal(child, hidden);
    }
}

int takeShots(const std::string& folder) {
    namespace fs = std::filesystem;
    App nobody;
    Rig rig(&nobody);
    files::setPaths({"scene", "ui_menu"});
    fs::create_directories(folder);
    bool good = true;
    for (const auto& file : fs::directory_iterator(files::package())) {
        std::string name = file.path().filename();
        LayoutSource source;
        if (file.path().extension() != ".json" || !source.read(name) || !source.root.isMember("kids"))
            continue;
        Stage::run(make<Scene>());
        auto* ui = make<UiLayer>();
        Stage::scene()->addChild(ui);
        Widget* root = ui::load(name);
        ui->addWidget(root);
        std::string picture = folder + "/" + file.path().stem().string();
        std::vector<Widget*> hidden;
        reveal(root, hidden);
        root->setVisible(true);
        rig.step();
        // The shot comes first in the condition, so an earlier failure doesn't keep later pictures
        // from being taken.
        good = rig.shot(picture + ".png") && good;
        for (Widget* part : hidden) {
            part->setVisible(true);
            // Lifts the part above its siblings. It is hidden again after its shot, so that the
            // next picture doesn't show it.
            part->setZ(part->z() + 1000000);
            rig.step();
            good = rig.shot(picture + "-" + std::to_string(part->tag()) + ".png") && good;
            part->setVisible(false);
        }
    }
    // The rig also hears what logLine writes here; the loop is over lines already taken out of its
    // list.
    for (const auto& line : rig.log()) logLine("%s", line.c_str());
    return good ? 0 : 1;
}

} // namespace eng
