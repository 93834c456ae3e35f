#include "events/contests/MilestoneProgress_R44.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "events/contests/ClaimableMilestones_R44.h"
#include "events/contests/ContestAccess.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEMilestoneData.h"
#include "events/contests/RBEUser.h"
#include "ui/TemplateParts.h"

DESCRIBE(ClaimableMilestones_R44) {}
DESCRIBE(MilestoneProgress_R44)
{
    FIELDS(currencyIcon, scoreText, allClaimedTick, progressFill)
    OPTIONAL_FIELDS(milestoneText)
}

void ClaimableMilestones_R44::SetDataClaimReward(const List<Ptr<RBEMilestoneEntry>>& milestones)
{
    List<Ptr<RewardEntry>> rewards;
    for (const Ptr<RBEMilestoneEntry>& milestone : milestones) rewards.AddAll(milestone->RewardEntries());
    Show(rewards);
}

void MilestoneProgress_R44::PopulateProgress(const Ptr<RBEUser>& progress)
{
    if (!progress) return;
    if (const Ptr<RBEEventData> event = progress->Event()) event->LoadRBECurrencyID(currencyIcon);

    const List<Ptr<RBEMilestoneEntry>> steps = progress->GetMileStoneEntries();
    const int place = progress->CurrentMilestoneIndex();
    const Ptr<RBEMilestoneEntry> next = place < steps.Count() ? steps[size_t(place)] : nullptr;
    Write(milestoneText, ZQXLocalization::Fill("!!R34_RBE_MILESTONE", place, steps.Count()));
    const std::string score = ZQXLocalization::GetFormattedNumber(progress->Score);
    Write(scoreText, next ? score + " / " + ZQXLocalization::GetFormattedNumber(next->MilestonePoint) : score);
    if (scoreText) scoreText->SetColor(next ? Color() : Color{1, 1, 0});
    if (progressFill) progressFill->SetNormalizedValue(next ? float(progress->Score) / float(next->MilestonePoint) : 1);
    Switch(allClaimedTick, !next);
    Show(next ? next->RewardEntries() : List<Ptr<RewardEntry>>());
}
