/*
 * showLoginReport calls notBuiltYet(); closing does nothing.
 */
#include "game/intel/UI_LoginReport.h"
#include "unbuilt/notBuiltYet.h"

void UI_LoginReport::showLoginReport() { notBuiltYet(); }
void UI_LoginReport::closeLoginReport() {}
