#include "superstars/recruit/MentorRecruitAnimController.h"

#include "superstars/recruit/WrestlerRecruitSequenceController.h"

DESCRIBE(MentorRecruitAnimController)
{
    FIELDS(recruitSequenceController)
    OPERATIONS(SetMentorAnimComplete)
}

void MentorRecruitAnimController::SetMentorAnimComplete() { recruitSequenceController->SetMentorAnimComplete(); }
