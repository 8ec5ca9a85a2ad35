/*
 * Closing does nothing, so it may be called at any time.
 */
#include "game/ui/group/mail/newMail.h"

void newMail::closeNewMail() {}
