#include "events/mail/MailRewardTileScript.h"

#include "core/OptionalFields.h"
#include "engine/scene/Instantiate.h"
#include "events/mail/Mailbox.h"
#include "events/mail/MailData.h"
#include "events/mail/MailRevealController.h"
#include "events/mail/MailRewardController_R34.h"
#include "events/mail/MailRewardRewardItemTileScript.h"
#include "events/mail/MailRows.h"
#include "net/LKNotification.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

DESCRIBE(MailRewardTileScript)
{
    TEMPLATE("Prefabs/fe_mail_reward_tile_r34");
    FIELDS(RewardGrid, PrefabRewardItem, ClaimButtonGroup)
    OPTIONAL_FIELDS(RewardGradientCover, claimedMark)
    BUTTONS(OnClicked, OnClaimClicked, OnCheckMarkClicked)
}

// A place in a ranking needs words, and so does the event that general prizes are of. All else is told by its title and its rewards, and at
// length by the letter.
static bool HasWords(const MailData& mail, const LKNotificationGeneralReward& notice, int rewards)
{
    using enum LKNotification::NotifyType;
    return notice.notifyType == RBELeaderboardReward || (notice.notifyType == PvELeaderboardReward && rewards < 2) ||
           (notice.notifyType == GeneralReward && !mail.CustomText("event_name").empty());
}

void MailRewardTileScript::Populate(const Ptr<MailRewardTileCell>& row, const Ref<MailRewardController_R34>& controller)
{
    cell = row;
    mailRewardController = controller;
    Populate(row->MailData);
    Empty(RewardGrid);
    const List<std::string> rewards = row->notification && row->notification->rewards ? *row->notification->rewards : List<std::string>();
    const bool isOfFaction = row->MailData->IsIn(Mailbox::FactionReward);
    for (int i = 0; i < std::min(rewards.Count(), kTiles); ++i)
        Instantiate(PrefabRewardItem, RewardGrid)
            ->GetComponentBelow<MailRewardRewardItemTileScript>()
            ->Populate(rewards[size_t(i)], isOfFaction);
    Switch(DescText, rewards.empty() || HasWords(*row->MailData, *row->notification, rewards.Count()));
    Switch(RewardGradientCover, rewards.Count() >= kTiles);
    SetCheckMark(row->Selected);
    Switch(claimedMark, row->MailData->IsClaimed);
    Switch(ClaimButtonGroup, row->MailData->IsClaimable() && !isOfFaction); // the faction's own come with all others
}

void MailRewardTileScript::OnClicked()
{
    if (cell) MailRevealController::Open(cell->MailData, mailRewardController);
}

void MailRewardTileScript::OnClaimClicked()
{
    if (cell && mailRewardController) mailRewardController->Claim({cell->MailData});
}

void MailRewardTileScript::OnCheckMarkClicked()
{
    if (!cell) return;
    cell->Selected = !cell->Selected;
    SetCheckMark(cell->Selected);
    if (mailRewardController) mailRewardController->OnSelectMailCallback();
}
