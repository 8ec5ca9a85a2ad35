#include "game/ui/group/newMail.h"

void newMail::closeNewMail() {}
