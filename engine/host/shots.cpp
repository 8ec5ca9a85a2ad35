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

static void reveal(Widget* widget) {
    widget->setVisible(true);
    widget->setEnabled(true);
    if (auto* label = dynamic_cast<Label*>(widget); label && label->text() == " ")
        label->setText(std::to_string(label->tag()));
    for (auto* list : {&widget->children(), &widget->templates()})
        for (Node* node : std::vector<Node*>(*list))
            if (auto* child = dynamic_cast<Widget*>(node)) {
                child->setTemplate(false);
                reveal(child);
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
        if (file.path().extension() != ".json" || !source.read(name) || !source.root.isMember("kids")) continue;
        Stage::run(make<Scene>());
        auto* ui = make<UiLayer>();
        Stage::scene()->addChild(ui);
        Widget* root = ui::load(name);
        ui->addWidget(root);
        reveal(root);
        rig.step(2);
        good = rig.shot(folder + "/" + file.path().stem().string() + ".png") && good;
    }
    for (const auto& line : rig.log()) logLine("%s", line.c_str());
    return good ? 0 : 1;
}

}  // namespace eng
