// After an invasion: the points are counted, the player claims his share, and the faction sees how its teams did.
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/invasion/arena/InvasionMainUI_R28.h"
#include "factions/invasion/arena/InvasionPrizes.h"
#include "factions/invasion/arena/RankTeamColumn_R28.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionR28Util.h"
#include "factions/invasion/UserInvasionInfo_R28.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "ui/PlaySound.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

static const FactionInvasionManager_R28& Model() { return *FactionInvasionManager_R28::Instance(); }

void InvasionMainUI_R28::PopulateClaimReward()
{
    const bool canClaim = Model().rewardNotReceive(), isCounting = !canClaim && Model().isCalculatingReward();
    Switch(claimRewardPanel, canClaim);
    Switch(rewardCalPanel, isCounting);
    if (canClaim) PopulatePlayerReward();
    if (isCounting || m_waitingFor == Waiting::Rewards) WaitFor(isCounting ? Waiting::Rewards : Waiting::None);
}

void InvasionMainUI_R28::PopulatePlayerReward()
{
    const UserInvasionInfo_R28& player = *Model().userInvasion;
    const InvasionTeam_r28& team = *player.userTeam;
    int points = player.isOtherTeams() ? team.point : 0;
    if (!player.isOtherTeams() && Model().factionInvasion)
        for (const InvasionTeamScoreDetail_R28& score : Model().factionInvasion->allTeamScoreDetail)
            if (score.teamIndex == team.teamIndex) points = score.point;
    const InvasionRank rank = InvasionRank(team.rank - 1);
    Write(teamPlace, player.isOtherTeams() ? ZQXLocalization::Get("!!INVASION_GUEST_PLACE")
                                           : ZQXLocalization::Fill("!!INVASION_TEAM_NUMBER_PLACE", team.teamIndex + 1));
    Write(rewardPoint, "<color=@mint>+" + Grouped(points) + "</color>");
    Write(teamRankText, FactionInvasionManager_R28::GetNameOfInvasionRank(rank));
    teamPlaceIcon->SetSprite(SharedSpritesHolder::Instance()->GetIconInvasionRank(rank));
    ShowPrizes(player.userReward.listRewards, setRewardPanel, rewardItemPrefs);
}

void InvasionMainUI_R28::OnClickClaimInvasionReward() { FactionInvasionManager_R28::Instance()->ClaimInvasionReward(); }
void InvasionMainUI_R28::OnClaimed() { StartRoutine(CelebrateClaim()); }
Routine InvasionMainUI_R28::CelebrateClaim()
{
    const InputLock::Hold lock;
    PlaySound("Sounds/Claim");
    PlayTween(claimActiveTween);
    co_await Seconds(1.1);
    if (const Ptr<UserInvasionInfo_R28>& player = Model().userInvasion; player && !player->userReward.listRewards.empty())
        UIManager::Instance()->QueuePush(
            "frontEnd_reward_popup_r42", New<ScreenInfo>(ScreenInfo{{"key_ListRewardEntry", player->userReward.listRewards}}));
    SetupInvasionUI();
    if (!Model().isInvasionActive()) co_return;
    const bool hasScores = FactionInvasionManager_R28::CurrentPhase() == InvasionPhase::End && Model().hasLastestScores();
    PlayTween(hasScores ? claimScoreTween : claimTeamTween);
    co_await PlayToEnd(claimFooterTween);
}

void InvasionMainUI_R28::PopulateTeamScoreDetail()
{
    Empty(scoreDetailPanel);
    const bool isShown = !Model().rewardNotReceive() && FactionInvasionManager_R28::CurrentPhase() == InvasionPhase::End &&
                         Model().hasLastestScores() && !Model().isCalculatingReward() && Model().isInvasionActive();
    Switch(scoreDetailPanel, isShown);
    if (!isShown) return;
    constexpr int kNoBattle = 4, kForeignTeam = 5;
    const auto add = [this](int index, int rank, int points, bool isMine) {
        const bool hadBattle = rank > 0;
        Instantiate(teamColumnItem, scoreDetailPanel)
            ->GetComponent<RankTeamColumn_R28>()
            ->Populate(index, hadBattle ? rank : kNoBattle, hadBattle ? points : 0, hadBattle, isMine);
    };
    const bool isJoined = FactionInvasionManager_R28::IsInTeam(), isForeign = isJoined && Model().userInvasion->isOtherTeams();
    for (const InvasionTeamScoreDetail_R28& team : Model().factionInvasion->allTeamScoreDetail)
        add(team.teamIndex, team.rank, team.point, isJoined && !isForeign && team.teamIndex == Model().userInvasion->userTeam->teamIndex);
    if (isForeign) add(kForeignTeam, Model().userInvasion->userTeam->rank, Model().userInvasion->userTeam->point, true);
}
