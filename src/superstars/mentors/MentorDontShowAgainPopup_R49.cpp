#include "superstars/mentors/MentorDontShowAgainPopup_R49.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(MentorDontShowAgainPopup_R49) {}

void MentorDontShowAgainPopup_R49::Show(LKPlayerData::DisableWarningType, Config config)
{
    NOT_BUILT();
    config.right.action();
}
