/*
 * Shared ground for the UI tests: layout files in a temporary folder, a running scene without a
 * screen, and a recorder for widget events. A test builds a UiStage, puts widgets on its layer
 * with place, sends fingers and reads what Heard collected. Each finger event is followed by one
 * frame, so its effects can be checked at once.
 */
#pragma once

#include "engine/engine.h"
#include "engine/host/Rig.h"
#include "support/folders.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>

// A folder of its own that is searched for layout files, gone at the end.
class LayoutFolder {
public:
    LayoutFolder() {
        // mkdtemp writes the final name over the X's, so this must be a writable array and not a
        // pointer to a literal.
        char name[] = "/tmp/layout.XXXXXX";
        folder = mkdtemp(name);
        eng::files::setPackage(packageFolder());
        eng::files::setPaths({folder});
    }
    ~LayoutFolder() { std::filesystem::remove_all(folder); }
    void write(const std::string& name, const std::string& text) {
        std::ofstream(folder + "/" + name) << text;
    }
    const std::string& path() const { return folder; }

private:
    std::string folder;
};

// A scene with one UI layer, touched and stepped without a screen.
struct UiStage {
    eng::Scene* scene = eng::make<eng::Scene>();
    eng::UiLayer* ui = eng::make<eng::UiLayer>();

    UiStage() {
        eng::files::setPackage(packageFolder());
        scene->addChild(ui);
        eng::Stage::run(scene);
    }
    ~UiStage() { eng::Stage::run(nullptr); }

    void step(int frames = 1, double dt = 1 / 60.) {
        while (frames-- > 0) eng::Stage::frame(dt, 0, 0);
    }
    // Design points.
    void finger(int event, eng::Point at, int id = 0) {
        eng::input::finger(event, id, eng::inView(at));
        step();
    }
    void tap(eng::Point at) {
        finger(eng::Began, at);
        finger(eng::Ended, at);
    }
};

// What a handler heard, as "0 2".
struct Heard {
    std::string events;
    eng::Handler handler() {
        // The handler keeps a pointer to this object, which must therefore stay where it is for as
        // long as the widget may call it.
        return [this](eng::Widget*, int event) {
            events += (events.empty() ? "" : " ") + std::to_string(event);
        };
    }
    std::string take() { return std::exchange(events, ""); }
};

template<class W> W* place(eng::Node* parent, eng::Point at, eng::Size size, int z = 0) {
    W* widget = eng::make<W>();
    // With the anchor in the corner, the given point is the lower left corner of the box.
    widget->setAnchor({0, 0});
    widget->setPos(at);
    widget->setSize(size);
    widget->setTouch(true);
    widget->setZ(z);
    if (auto* layer = dynamic_cast<eng::UiLayer*>(parent))
        layer->addWidget(widget);
    else
        parent->addChild(widget);
    return widget;
}
