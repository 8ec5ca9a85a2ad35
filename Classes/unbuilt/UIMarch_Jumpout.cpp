/*
 * Showing a layout by type calls notBuiltYet() for any type; the rest is empty.
 */
#include "game/ui/officer/UIMarch_Jumpout.h"
#include "unbuilt/notBuiltYet.h"

void UIMarch_Jumpout::showjumpoutlayoutbytype(int) { notBuiltYet(); }
void UIMarch_Jumpout::ShowOfficerList(int64_t, int) {}
void UIMarch_Jumpout::resetofficerid() {}
void UIMarch_Jumpout::closejumpoutlayout() {}
