/*
 * Passes what TextEntry tells its virtual methods on to one handler as events.
 */
#pragma once

#include "engine/ui/TextEntry.h"

namespace eng {

class TextField : public TextEntry {
public:
    enum Event { Attached, Detached, Inserted, Deleted };

    // Replaces the handler set before; an empty one ends the reports.
    void onEdit(Handler call) { editCall = std::move(call); }
    template<class O, class B, class R, class W> void onEdit(O* object, R (B::*member)(W*, int)) {
        onEdit(handler(object, member));
    }
    std::string description() override { return "TextField"; }

protected:
    void editingBegan() override { report(Attached); }
    // The text has already changed by then, so the handler reads the new one from text().
    void typed(bool inserted) override { report(inserted ? Inserted : Deleted); }
    void editingEnded() override { report(Detached); }
    Widget* blank() const override { return new TextField; }

private:
    void report(int event);

    Handler editCall;
};

} // namespace eng
