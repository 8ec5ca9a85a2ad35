/*
 * Calls a copy of the handler, so that it may replace itself.
 */
#include "engine/ui/TextField.h"

namespace eng {

void TextField::report(int event) {
    if (Handler call = editCall) call(this, event);
}

} // namespace eng
