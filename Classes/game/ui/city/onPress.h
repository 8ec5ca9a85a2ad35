#pragma once

#include "game/ui/dialogs/UI_Commonbg.h"

// As `View::onTap`, for a control that gives way under the finger.
inline void onPress(View control, std::function<void()> call) {
    control->setTouch(true);
    control->onTouch([call = std::move(call)](eng::Widget* sender, int event) {
        if (event == eng::Began) UI_Commonbg::TouchWidget(sender);
        if (event == eng::Ended || event == eng::Cancelled) UI_Commonbg::TouchWidgetEnd(sender);
        if (event == eng::Ended) call();
    });
}
