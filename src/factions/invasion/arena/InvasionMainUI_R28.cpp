#include "factions/invasion/arena/InvasionMainUI_R28.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/invasion/arena/InvasionResultPopups.h"
#include "factions/invasion/arena/RankTeamColumn_R28.h"
#include "factions/invasion/arena/TitleArenaController_R28.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/FactionInvasionTeamManager_R28.h"
#include "factions/invasion/InvasionDetailData.h"
#include "factions/invasion/InvasionEvents.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "factions/invasion/InvasionR28Util.h"
#include "factions/invasion/InvasionRewardData.h"
#include "factions/invasion/map/InvasionMapUIController_R28.h"
#include "factions/invasion/shared/InvasionEnergy_R34.h"
#include "factions/invasion/UserInvasionInfo_R28.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "net/SpindleNetworkManager.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

using Panel = InvasionMainUI_R28;

DESCRIBE(InvasionMainUI_R28)
{
    TEMPLATE("Prefabs/Invasion/Main");
    FIELDS(titleArena_r28, headerPanel, timeStartGO, timeEndGO, headerText, invasionTimeText, setupTeamPanel, checkmarkTeam, viewTeamBtn)
    FIELDS(teamName, teamNotif, numMember, rewardPanelTrans, rewardPanelItem, bottomActvPanel, invasionBottomEnergyContainer)
    FIELDS(invasionEnergyRoot, rankTeamPanel, contentNormalPanel, rankTxt, invadeButtonText, rankLogo, joinBtn, mapBtn, animateMapButton)
    FIELDS(claimRewardPanel, setRewardPanel, rewardItemPrefs, rewardCalPanel, scoreDetailPanel, teamColumnItem, teamPlace, rewardPoint)
    FIELDS(teamRankText, rewardTimer, teamPlaceIcon, claimActiveTween, claimScoreTween, claimTeamTween, claimFooterTween)
    FIELDS(headerBackground, gradientBackground, teamGlow, bgGreen, bgBlue, remainTxt)
    BUTTONS(OnClickInvasionMap, OnClickInvasionTeamInfo, OnClickViewAllRewards, OnClickClaimInvasionReward)
    BUTTONS(OnClickResult)
}

static FactionInvasionManager_R28& Invasions() { return *FactionInvasionManager_R28::Instance(); }
static const InvasionTeam_r28& OwnTeam()
{
    static const InvasionTeam_r28 none;
    return Invasions().userInvasion ? *Invasions().userInvasion->userTeam : none;
}

void Panel::OnEnabled()
{
    namespace Events = ICMultiplayerEvent;
    Follow(this, Events::onGetInvasionStateSuccess, &Panel::OnServerState);
    Follow(this, Events::onGetInvasionDataSuccess, &Panel::OnInvasionData);
    Follow(this, Events::onClaimRewardSuccess, &Panel::OnClaimed);
    Follow(this, Invasions().onUpdateInvasionState, &Panel::SetupInvasionUI);
    Follow(this, FactionInvasionTeamManager_R28::Instance()->onTeamsChanged, &Panel::UpdateTeam);
    Invasions().StartCalculateInvasion(); // links come here without the menu
    SetupInvasionUI();
    EverySecond(this, &Panel::ShowTimes);
}

void Panel::SetupInvasionUI()
{
    const bool isActive = Invasions().hasInvasionStartedYet() && Invasions().isInvasionActive();
    if (const Ptr<FactionInvasionInfo_R28>& faction = Invasions().factionInvasion)
        titleArena_r28->PopulateInvasionInfo(faction->pointSeason, faction->rankSeason, SeasonRank::None);
    Switch(headerPanel, isActive);
    PopulateHeader();
    PopulateClaimReward();
    PopulateSetupTeam();
    PopulateFooter(/*isFromMap=*/false);
    PopulateTeamScoreDetail();
    ShowRewards();
}

// ---- The phase

void Panel::PopulateHeader()
{
    const InvasionPhase phase = FactionInvasionManager_R28::CurrentPhase();
    const bool isPreparing = phase == InvasionPhase::Preparation, isOver = phase == InvasionPhase::End;
    constexpr Color kBlue{0, 0, 1, 0.35f}, kGreen{0, 1, 0, 0.35f}, kNone{1, 1, 1, 0};
    gradientBackground->SetColor(isPreparing ? kBlue : isOver ? kNone : kGreen);
    headerBackground->SetSprite(
        SharedSpritesHolder::Instance()->GetImageInvasionState(phase == InvasionPhase::MatchMaking ? InvasionPhase::Battling : phase));
    Write(headerText, ZQXLocalization::Get(isPreparing ? "!!INVASION_PREPARATION" : "!!INVASION_BATTLE"));
}

// Once a second.
void Panel::ShowTimes()
{
    const DateTime& end = Invasions().timeToNext;
    const bool hasEnd = FactionInvasionManager_R28::CurrentPhase() != InvasionPhase::End && InvasionR28Util::SecondsLeft(end) > 0;
    Switch(timeStartGO, hasEnd);
    Switch(timeEndGO, !hasEnd);
    if (hasEnd) Write(invasionTimeText, InvasionR28Util::TimeLeft(end));
    if (m_waitingFor != Waiting::None) ShowWaiting();
    ShowNextInvasion();
}

// For whom there is nothing to do in this one.
void Panel::ShowNextInvasion()
{
    const InvasionPhase phase = FactionInvasionManager_R28::CurrentPhase();
    const bool isOver = phase == InvasionPhase::End, isPreparing = phase == InvasionPhase::Preparation;
    const Ptr<InvasionDetailData> next = InvasionDetailDataManager_r28::Instance().GetUpcomingInvasion();
    if (next && (isOver || (!isPreparing && !FactionInvasionManager_R28::IsInTeam())))
        Write(contentNormalPanel, ZQXLocalization::Fill("!!INVASION_NEXT_IN", InvasionR28Util::TimeLeft(next->timePreparationStart)));
}

// ---- The player's team

void Panel::UpdateTeam()
{
    PopulateSetupTeam();
    PopulateFooter(/*isFromMap=*/false);
}

void Panel::PopulateSetupTeam()
{
    const InvasionPhase phase = FactionInvasionManager_R28::CurrentPhase();
    const bool isOver = phase == InvasionPhase::End &&
                        (Invasions().isCalculatingReward() || Invasions().hasLastestScores() || !Invasions().isInvasionActive());
    const bool isShown = !Invasions().rewardNotReceive() && !isOver;
    Switch(setupTeamPanel, isShown);
    if (!isShown) return;

    const bool isJoined = FactionInvasionManager_R28::IsInTeam(), isPreparing = phase == InvasionPhase::Preparation;
    const InvasionTeam_r28& team = OwnTeam();
    for (const Ref<SceneObject>& part : {viewTeamBtn, Ref(&numMember->GetObject())}) Switch(part, isJoined || isPreparing);
    Switch(checkmarkTeam, isJoined && team.isValidTeam);
    constexpr Color kBlue{0, 0, 1, 1}, kGreen{0, 1, 0, 1}, kRed{1, 0, 0, 1};
    Switch(teamGlow, isJoined);
    teamGlow->SetSprite(SharedSpritesHolder::Instance()->GetGradientInvasion(!team.isValidTeam ? kRed : isPreparing ? kBlue : kGreen));
    if (!isJoined) {
        Write(teamName, ZQXLocalization::Get("!!INVASION_NO_TEAM_NAME"));
        Write(teamNotif, ZQXLocalization::Get(isPreparing ? "!!INVASION_NO_TEAM_PREPARE_DESC" : "!!INVASION_NO_TEAM_BATTLE_DESC"));
        return Write(numMember, "");
    }
    const MiscParams& rules = MiscParams::Instance();
    Write(teamName, InvasionR28Util::NameOfTeam(team.teamIndex, !Invasions().userInvasion->isOtherTeams()));
    Write(numMember, ZQXLocalization::Fill("!!INVASION_TEAM_INFO_UNLOCKED_COUNT_TAB", team.isValidTeam ? "@mint" : "red", team.memberCount,
                         rules.MaxMemberOfInvasionTeam));
    if (!team.isValidTeam) {
        const int missing = std::max(1, rules.MinMemberOfInvasionTeam - team.memberCount);
        return Write(teamNotif, ZQXLocalization::Fill("!!INVASION_TEAM_NOT_ENOUGH_DESC", Format("<color=red>{0}</color>", missing)));
    }
    Write(teamNotif, ZQXLocalization::Get(isPreparing                           ? "!!INVASION_TEAM_ENOUGH_DESC"
                                          : phase == InvasionPhase::MatchMaking ? "!!INVASION_TEAM_WAITING"
                                                                                : "!!INVASION_TEAM_BATTLE_DESC"));
}

// ---- What can be won, place by place

void Panel::ShowRewards()
{
    const bool canWin = FactionInvasionManager_R28::CurrentPhase() == InvasionPhase::Preparation ||
                        (FactionInvasionManager_R28::IsInTeam() && OwnTeam().isValidTeam);
    const bool isShown =
        canWin && !Invasions().listInvasionReward.empty() && Invasions().isInvasionActive() && !Invasions().rewardNotReceive();
    Switch(rewardPanelTrans, isShown);
    if (!isShown) m_rewards.Stop();
    else if (!m_rewards) m_rewards = StartRoutine(TurnRewards());
}

Routine Panel::TurnRewards()
{
    constexpr double kCardTime = 3; // s
    co_await NextFrame();           // the panel is only just being switched on, and its tweens with it
    for (size_t i = 0;; ++i) {
        const List<Ptr<InvasionRewardData>>& places = Invasions().listInvasionReward; // of another league after an answer
        if (places.empty()) co_return;
        const Ptr<InvasionRewardData> place = places[i % places.size()];
        rewardPanelItem->Populate(place->Position, place->listRewardItems);
        co_await PlayToEnd(rewardPanelItem->showTween);
        co_await Seconds(kCardTime);
        if (places.size() > 1) co_await PlayToEnd(rewardPanelItem->hideTween);
    }
}

void Panel::OnClickResult()
{
    UIManager::Instance()->QueuePush(
        InvasionResultPopup_R28::prefabName, New<ScreenInfo>(ScreenInfo{{"teams", Invasions().factionInvasion->listInvasionTeamResults}}));
}
void Panel::OnClickViewAllRewards() { UIManager::Instance()->QueuePush(InvasionTeamRewardPopupController_R28::prefabName); }

// ---- The way on

struct Panel::Foot {
    enum class Way { None, Join, Map };
    const char* words = nullptr; // none: the team's rank
    Way way = Way::None;
    const char* label = "!!INVASION_MAP"; // of the map
    bool isOpen = false;
    Waiting waitsFor = Waiting::None;
    enum class Ground { Black, Blue, Green } ground = Ground::Black;
};

Panel::Foot Panel::ChooseFoot() const
{
    using enum Foot::Way;
    using enum Foot::Ground;
    const bool isJoined = FactionInvasionManager_R28::IsInTeam(), hasBattle = Invasions().battleCondition();
    switch (FactionInvasionManager_R28::CurrentPhase()) {
    case InvasionPhase::Preparation:
        if (isJoined) return {.words = "!!INVASION_TEAM_PREPARE_MAP_DESC", .way = Map, .isOpen = true, .ground = Blue};
        return {.words = "!!INVASION_NO_TEAM_MAP_DESC", .way = Join, .isOpen = true};
    case InvasionPhase::MatchMaking:
    case InvasionPhase::Battling:
        if (!isJoined) return {.words = "!!INVASION_NO_TEAM_MAP_DESC", .way = Join};
        if (!OwnTeam().isValidTeam) return {.words = "!!INVASION_NO_TEAM_BATTLE_DESC", .way = Map};
        if (Invasions().currentServerState != InvasionState::Battle || !hasBattle)
            return {.words = "!!INVASION_MATCHING_MSG", .waitsFor = Waiting::Match, .ground = Green};
        return {.way = Map, .label = "!!INVASION_INVADE", .isOpen = true, .ground = Green};
    case InvasionPhase::End:
        if (Invasions().isCalculatingReward()) return {.way = Map, .isOpen = true};
        return {.words = "!!INVASION_INACTIVE", .way = Map, .isOpen = hasBattle};
    }
    return {};
}

void Panel::PopulateFooter(bool isFromMap)
{
    Switch(bottomActvPanel, !Invasions().rewardNotReceive());
    if (Invasions().rewardNotReceive()) return;
    const Foot foot = ChooseFoot();
    Switch(bgBlue, foot.ground == Foot::Ground::Blue);
    Switch(bgGreen, foot.ground == Foot::Ground::Green);
    Switch(remainTxt, false);
    Switch(contentNormalPanel, foot.words != nullptr);
    Switch(rankTeamPanel, !foot.words);
    if (foot.words) {
        Write(contentNormalPanel, ZQXLocalization::Get(foot.words));
        ShowNextInvasion();
    } else {
        const InvasionRank rank = InvasionRank(RankOfTeam(isFromMap) - 1);
        rankLogo->SetSprite(SharedSpritesHolder::Instance()->GetIconInvasionRank(rank));
        Write(rankTxt, FactionInvasionManager_R28::GetNameOfInvasionRank(rank));
    }
    Switch(joinBtn, foot.way == Foot::Way::Join);
    joinBtn->SetInteractable(foot.isOpen);
    Switch(mapBtn, foot.way == Foot::Way::Map);
    mapBtn->SetInteractable(foot.isOpen);
    Write(invadeButtonText, ZQXLocalization::Get(foot.label));
    const bool hasEnergy = foot.way != Foot::Way::None && FactionInvasionManager_R28::CurrentPhase() != InvasionPhase::End;
    Switch(invasionBottomEnergyContainer, hasEnergy && InvasionEnergy_R34::ShowBelow(invasionEnergyRoot));
    if (foot.waitsFor == Waiting::Match || m_waitingFor == Waiting::Match) WaitFor(foot.waitsFor);
}

// From 1.
int Panel::RankOfTeam(bool isFromMap) const
{
    const Ptr<InvasionMapData_R28>& map = PlayerInfoScript::Instance()->invasionMapData_R28;
    const Ptr<InvasionTeamData_R28> team = isFromMap && map ? map->GetTeamByTeamId(FactionInvasionManager_R28::TeamId()) : nullptr;
    return team && team->invasionRank > 0 ? team->invasionRank : Invasions().userInvasion->curRankInBattle;
}

void Panel::CR_AnimateMapButton() { PlayTween(animateMapButton); }

void Panel::OnClickInvasionMap()
{
    if (!SpindleNetworkManager::IsOnline()) {
        SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!WARNING_CONNECTIONERROR"),
            ZQXLocalization::Get("!!WARNING_CONNECTIONERROR_DESC"), Bind(this, &Panel::OnClickInvasionMap),
            ZQXLocalization::Get("!!BUTTON_RETRY"));
        return;
    }
    const InvasionPhase phase = FactionInvasionManager_R28::CurrentPhase();
    const bool isPreparing = phase == InvasionPhase::Preparation;
    const bool isTest = GameConstants::ENABLE_INVASION_TEST_MODE && (phase == InvasionPhase::Battling || phase == InvasionPhase::End);
    if (phase == InvasionPhase::MatchMaking) return;
    if (!isTest && !(isPreparing ? FactionInvasionManager_R28::IsInTeam() : Invasions().battleCondition())) return;
    Invasions().CheckAndShowInvasionReformatTeamInfo(&InvasionMapUIController_R28::Open);
}

void Panel::OnClickInvasionTeamInfo()
{
    const bool isPreparing = FactionInvasionManager_R28::CurrentPhase() == InvasionPhase::Preparation;
    if (!isPreparing && !FactionInvasionManager_R28::IsInTeam()) return;
    Invasions().CheckAndShowInvasionReformatTeamInfo(
        [] { FactionInvasionTeamManager_R28::Instance()->GetAllTeamInfoRequest(InvasionUpdateTeamInfoAction::OpenTeamInfo); });
}

// ---- Waiting for the server

// At the moment itself, 90 s later, 300 s after that, and so on.
static DateTime NextQuestion(const DateTime& moment)
{
    constexpr int kFirst = 90, kEach = 300; // s
    const int passed = ToInt((TFUtils::ServerTimeUtc() - moment).TotalSeconds());
    if (passed < 0) return moment;
    if (passed < kFirst) return moment.AddSeconds(kFirst);
    return moment.AddSeconds(passed - (passed - kFirst) % kEach + kEach);
}

static DateTime MomentOf(bool isMatch)
{
    const Ptr<InvasionDetailData>& invasion = Invasions().curFactionInvasion;
    return isMatch ? invasion->timeBattleStart : invasion->timeBattleEnd.AddSeconds(MiscParams::Instance().RewardCalculateDuration);
}

void Panel::WaitFor(Waiting what)
{
    if (!Invasions().curFactionInvasion) what = Waiting::None;
    if (std::exchange(m_waitingFor, what) == what || what == Waiting::None) return;
    m_askAt = NextQuestion(MomentOf(what == Waiting::Match));
    ShowWaiting();
}

void Panel::ShowWaiting()
{
    constexpr double kForTheServer = 1; // s; asked too early, it would be asked again only much later
    const bool isMatch = m_waitingFor == Waiting::Match;
    const int64_t left = InvasionR28Util::SecondsLeft(m_askAt);
    Switch(remainTxt, isMatch && InvasionR28Util::SecondsLeft(MomentOf(true)) > 0);
    if (isMatch) Write(remainTxt, ZQXLocalization::Fill("!!INVASION_MATCHING_REMAIN", "@amber", InvasionR28Util::TimeLeft(m_askAt)));
    else Write(rewardTimer, left > 0 ? InvasionR28Util::TimeLeft(m_askAt) : ZQXLocalization::Get("!!INVASION_WAITING_SHORT"));
    if (TFUtils::ServerTimeUtc() < m_askAt.AddSeconds(kForTheServer)) return;
    m_askAt = NextQuestion(MomentOf(isMatch));
    if (isMatch) {
        Invasions().serverStateFlag = ServerStateFlag::Arena;
        Invasions().GetInvasionStateDataWithoutBlock();
    } else {
        Invasions().curUpdateFlag = InvasionUpdateFlag::Reward;
        Invasions().GetInvasionDataWithoutBlock();
    }
}

// Rivals are found: the team's battle comes with the next answer.
void Panel::OnServerState()
{
    if (Invasions().serverStateFlag != ServerStateFlag::Arena || Invasions().currentServerState != InvasionState::Battle) return;
    Invasions().curUpdateFlag = InvasionUpdateFlag::Battle;
    Invasions().GetInvasionDataWithoutBlock();
}

void Panel::OnInvasionData()
{
    if (Invasions().curUpdateFlag == InvasionUpdateFlag::Battle) Toast("!!INVASION_TOAST_INVASION_HAS_BEGUN");
    SetupInvasionUI();
}
