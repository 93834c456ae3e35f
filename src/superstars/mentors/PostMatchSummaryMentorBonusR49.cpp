#include "superstars/mentors/PostMatchSummaryMentorBonusR49.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(PostMatchSummaryMentorBonusR49) {}

void PostMatchSummaryMentorBonusR49::SetData(PostMatchController_r16&, const Ptr<Sprite>&, bool) { NOT_BUILT(); }
void PostMatchSummaryMentorBonusR49::StartAnimation() { NOT_BUILT(); }
void PostMatchSummaryMentorBonusR49::FinishAnimation() { NOT_BUILT(); }
