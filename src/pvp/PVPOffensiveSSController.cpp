#include "pvp/PVPOffensiveSSController.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/FeatureGating.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/startup/ICWaitIndicator.h"
#include "battle/preparation/LineUp.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "battle/preparation/SuperstarInfoStrip.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/LinkBonusController.h"
#include "battle/session/AutoPlayAndSpeedUpUI_R58.h"
#include "battle/session/BattleModeUtil_R58.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/Text.h"
#include "events/contests/superstars/UICSSBonusPrematchController_R44.h"
#include "net/Granted.h"
#include "net/LarkspurErrorCode.h"
#include "net/Multiplayer.h"
#include "pvp/LKBattleLog.h"
#include "pvp/LKOpponentData.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/MatchStartErrors.h"
#include "pvp/PVPHubController.h"
#include "pvp/PVPOpponentCarousel.h"
#include "pvp/PVPOpponentMatchTileScript.h"
#include "pvp/VersusConfigDataManager_R36.h"
#include "pvp/VersusEvents.h"
#include "pvp/VersusRequests.h"
#include "pvp/VersusStart.h"
#include "pvp/VersusTourneyItemData.h"
#include "superstars/figures/FigurePicture.h"
#include "superstars/hub/PanelFromEnum.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/mentors/PrematchMentors.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"

static std::string GetTitle()
{
    const Ref<PVPOffensiveSSController> team = FindScreen<PVPOffensiveSSController>();
    if (!team) return "";
    if (team->IsRevenge) return "!!BUTTON_GET_REVENGE";
    return team->currentMode == WrestlerSlotMode::DefensiveSS ? "!!PVP_DEFENSESET_SCREENNAME" : "!!OPPONENT_SELECT_TITLE";
}

static const ScreenFacts s_facts(
    "frontEnd_versus_offensive_r36", {.menus = {MenuType::PVPOffensiveSS}, .menusOnTop = {{MenuType::RBEEvent}}, .title = &GetTitle});

DESCRIBE(PVPOffensiveSSController)
{
    TEMPLATE("Prefabs/frontEnd_versus_offensive_r36");
    FIELDS(PlayerSSGroup, opponents, startBattleButton, setDefenseButton, refreshMatchMakingButton, refreshMatchMakingCost,
        TotalTalentValue, infos)
    OPTIONAL_FIELDS(attackGroup, defenceGroup, defenders, fighters, rivals, rivalsTween, FlagGroup, requirmentGenderTitle, Username,
        TapToChangeTween, PlayerEloLabel, Val_BoostCounter, LinkArt, autoPlay, contestBonus, infoParent, RPSAdvantageTemplate,
        RPSAdvantageTemplateLowrez)
    BUTTONS(OnClickSetDefense, OnClickRefreshMatchMaking, OnClickFlag, OnClickMentors, OnRPSInfoPressed, OnClickSuperstarInfos,
        OnCloseSuperstarInfos, OnClickStartBattle)
}

static GameStateData& State() { return PlayerInfoScript::State(); }

static Ptr<VersusTourneyItemData> Tourney()
{
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    return hub ? hub->CurrentTournament : nullptr;
}

// ---- The stack

void PVPOffensiveSSController::Setup()
{
    mSlotScripts = PlayerSSGroup->GetComponentsBelow<PVEPrepScreenWrestlerSlot>(Inactive::Include);
    for (const Ref<PVEPrepScreenWrestlerSlot>& slot : mSlotScripts) {
        slot->PopupParent = infoParent;
        slot->SubscribeHealWrestlerEvent(Bind(this, &PVPOffensiveSSController::ShowSlots));
    }
    opponents->onClickTalent = Bind(this, &PVPOffensiveSSController::OnClickSuperstarInfos);
    opponents->onOpponentChanged += Bind(this, &PVPOffensiveSSController::OnOpponentChanged);
}

Routine PVPOffensiveSSController::PushRoutine(Ptr<ScreenInfo> info)
{
    currentMode = info && info->KeyExists("mode") ? info->TryGet<WrestlerSlotMode>("mode") : WrestlerSlotMode::DefensiveSS;
    opp = info ? info->TryGet<Ptr<LKOpponentData>>("opponent") : nullptr;
    revengeEntry = info ? info->TryGet<Ptr<LKBattleLogEntry>>("revenge") : nullptr;
    IsRevenge = opp && revengeEntry;
    m_isSending = false;
    Switch(infos, false);
    if (info && info->TryGet<MenuType>("DeepLinkJump") == MenuType::PVPVSScreen && ICWaitIndicator::HasInstance())
        ICWaitIndicator::Instance()->HideDarkPanelWithoutInputlock(true);

    m_before = State().PlayerWrestlers;
    LineUp::Lend({}, {});
    State().SetPvpBattleMode(true);
    ShowMode();
    ShowSlots();
    ShowAutoPlay();
    co_await UIScreen::PushRoutine(info);
    if (BottomMenuController::HasInstance()) BottomMenuController::Instance()->HideBottomMenuButtons();
    if (IsDefence()) co_return;
    ShowOpponents();
    if (!IsRevenge) StartRoutine(WatchRefreshPrice());
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    if (contestBonus && hub && hub->CurrentTournament) contestBonus->Setup(*hub->CurrentTournament, GetPlayerWrestlers());
}

Routine PVPOffensiveSSController::PopRoutine()
{
    opponents->Stop();
    State().PlayerWrestlers = m_before;
    State().SetPvpBattleMode(false);
    PVEPrepScreenController::ClearStage();
    return UIScreen::PopRoutine();
}

// Superstars, flags and mentors may have changed above.
void PVPOffensiveSSController::OnFocus()
{
    UIScreen::OnFocus();
    State().SetPvpBattleMode(true);
    ShowSlots();
    if (contestBonus && !IsDefence()) contestBonus->OnFocusScreen(GetPlayerWrestlers());
}

void PVPOffensiveSSController::ManagedUpdate()
{
    if (Clock::Game() < m_nextRefresh) return;
    m_nextRefresh = Clock::Game() + 1;
    for (const Ref<PVEPrepScreenWrestlerSlot>& slot : mSlotScripts) slot->Refresh();
    PrematchMentors::TellNews(Ref<UIScreen>(this), GetWrestlers());
}

void PVPOffensiveSSController::OnEnabled()
{
    using namespace ICMultiplayerEvent;
    Follow(this, onSetDefensiveSuccess, &PVPOffensiveSSController::OnDefenceSet);
    Follow(this, onSetDefensiveFailure, &PVPOffensiveSSController::OnDefenceRefused);
    Follow(this, onRefreshMatchMakingSuccess, &PVPOffensiveSSController::OnRefreshed);
    Follow(this, onRefreshMatchMakingFailure, &PVPOffensiveSSController::OnRefreshRefused);
    Follow(this, onVersusStartBattleFailure, &PVPOffensiveSSController::OnStartRefused);
}

// ---- The line-up

Ptr<LKTournamentPlayerData> PVPOffensiveSSController::Standing() const
{
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    return hub ? hub->CurrentTournamentPlayerData : nullptr;
}

PVPOffensiveSSController::Team* PVPOffensiveSSController::LineUpOfMode() const
{
    const Ptr<LKTournamentPlayerData> standing = Standing();
    return !standing ? nullptr : IsDefence() ? &standing->defensiveSS : &standing->offensiveSS;
}

PVPOffensiveSSController::Team PVPOffensiveSSController::GetWrestlers() const { return LineUpOfMode() ? *LineUpOfMode() : Team(); }

PVPOffensiveSSController::Team PVPOffensiveSSController::GetPlayerWrestlers() const
{
    Team team = GetWrestlers();
    team.resize(mSlotScripts.size());
    return team;
}

bool PVPOffensiveSSController::IsTeamComplete() const
{
    return !GetPlayerWrestlers().Any([](const Ptr<WrestlerItem>& superstar) { return !superstar; });
}

void PVPOffensiveSSController::Populate(WrestlerSlotMode mode, bool)
{
    currentMode = mode;
    ShowSlots();
}

void PVPOffensiveSSController::SetSelectedDefensiveSS(const Ptr<WrestlerItem>& wrestler)
{
    const Ptr<LKTournamentPlayerData> standing = Standing();
    const size_t place = size_t(std::max(SelectedSlot - 1, 0));
    if (!standing || place >= mSlotScripts.size()) return;
    if (standing->defensiveSS.size() <= place) standing->defensiveSS.resize(mSlotScripts.size());
    standing->defensiveSS[place] = wrestler;
    Populate(WrestlerSlotMode::DefensiveSS, false);
}

void PVPOffensiveSSController::SwapSSOrder()
{
    Team* lineup = LineUpOfMode();
    if (lineup && lineup->Count() > 1) std::swap((*lineup)[0], (*lineup)[1]);
}

Ptr<WrestlerItem> PVPOffensiveSSController::GetCurrentExcludedSS() const
{
    const Team team = GetPlayerWrestlers();
    const size_t other = SelectedSlot == 1 ? 1 : 0;
    return other < team.size() ? team[other] : nullptr;
}

std::string PVPOffensiveSSController::GetCurrentSSID() const
{
    const Team team = GetPlayerWrestlers();
    const size_t place = size_t(std::max(SelectedSlot - 1, 0));
    return place < team.size() && team[place] ? std::string(team[place]->Form->ID) : "";
}

GenderType PVPOffensiveSSController::GetGenderOfSlot(int slot)
{
    const Ptr<VersusTourneyItemData> tourney = Tourney();
    return tourney && (slot == 1 || slot == 2) ? PlayerInfoScript::GetGenderBySlot(tourney->GenderRequirement, slot - 1)
                                               : GenderType::Universal;
}

// ---- What it shows

void PVPOffensiveSSController::ShowMode()
{
    for (const Ref<SceneObject>& part : attackGroup) Switch(part, !IsDefence());
    for (const Ref<SceneObject>& part : defenceGroup) Switch(part, IsDefence());
    Switch(startBattleButton, !IsDefence());
    Switch(setDefenseButton, IsDefence());
    Switch(refreshMatchMakingButton, !IsDefence() && !IsRevenge);
    Write(Username, PlayerInfoScript::Player().Name);
    if (!IsDefence()) PlayTween(TapToChangeTween);
    const Ptr<VersusTourneyItemData> tourney = Tourney();
    if (!tourney || !IsDefence()) return;
    const char* title = tourney->GenderRequirement == GenderRequire::Male     ? "!!R36_PVP_SET_DEF_MALE_TOURNEY_TITLE"
                        : tourney->GenderRequirement == GenderRequire::Female ? "!!R36_PVP_SET_DEF_FEMALE_TOURNEY_TITLE"
                                                                              : "!!R36_PVP_SET_DEF_MIXED_TOURNEY_TITLE";
    Write(requirmentGenderTitle, ZQXLocalization::Get(title));
}

static void ShowFigures(const List<Ref<FigurePicture>>& figures, const PVPOffensiveSSController::Team& team)
{
    for (int i = 0; i < figures.Count(); ++i) {
        const Ptr<WrestlerItem> superstar = i < team.Count() ? team[size_t(i)] : nullptr;
        Switch(figures[size_t(i)], bool(superstar));
        if (superstar) figures[size_t(i)]->SetLook(FighterLook::Of(*superstar));
    }
}

void PVPOffensiveSSController::ShowSlots()
{
    const Team team = GetPlayerWrestlers();
    int talent = 0;
    for (size_t i = 0; i < mSlotScripts.size(); ++i) {
        mSlotScripts[i]->SlotMode = currentMode;
        mSlotScripts[i]->Populate(team[i], /*isOpponent=*/false, int(i));
        mSlotScripts[i]->UpdateUIMentorSlot(team);
        State().PlayerWrestlers[i] = team[i]; // whom boosts and mentors ask about
        talent += team[i] ? team[i]->Talent() : 0;
    }
    ShowFigures(IsDefence() ? defenders : fighters, team);
    TotalTalentValue->SetText(ZQXLocalization::GetFormattedNumber(talent));
    Write(PlayerEloLabel, Grouped(Standing() ? Standing()->elo : 0));
    UpdateButtons();
    UpdateLinkData();
    ShowFlags();

    // Joining a showdown takes no more than a first look at its defence: the two who are proposed.
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    if (IsDefence() && hub && hub->CurrentTournament && !hub->IsJoinedTournament(hub->CurrentTournament->ID)) OnClickSetDefense();
}

void PVPOffensiveSSController::UpdateButtons()
{
    const bool isCalm = !opponents->IsPresenting();
    startBattleButton->SetInteractable(isCalm);
    if (const Ref<GreyOut> grey = startBattleButton->GetComponent<GreyOut>()) grey->SetFactor(IsTeamComplete() ? 0 : 1);
    setDefenseButton->SetInteractable(IsTeamComplete());
    refreshMatchMakingButton->SetInteractable(isCalm);
    refreshMatchMakingCost->SetText(
        ZQXLocalization::GetFormattedNumber(CalculateRefreshMatchMakingCost(Standing() ? Standing()->manualMatchmakingRefreshCount : 0)));
}

void PVPOffensiveSSController::ShowFlags()
{
    const bool isTaught = !TutorialController::HasInstance() || TutorialController::Instance()->IsFlagTutorialFinished();
    const bool isOpen = isTaught && PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::Perks);
    for (const Ref<SceneObject>& part : FlagGroup) Switch(part, isOpen);
}

void PVPOffensiveSSController::ShowAutoPlay()
{
    const Ptr<PlayerAutoPlayInfo> info = BattleModeUtil_R58::GetPlayerAutoPlayInfo(BattleModeSpecific::None);
    const bool isTaught = !TutorialController::HasInstance() || TutorialController::Instance()->IsBlockComplete("AutoplayR58");
    const bool isOffered = !IsDefence() && isTaught && info && info->isUnlocked;
    Switch(autoPlay, isOffered);
    if (isOffered && autoPlay) autoPlay->SetUpForAutoplay(info, AutoPlayAndSpeedUpUI_R58::DisplayType::Prematch);
}

// Friends help each other, on both sides.
void PVPOffensiveSSController::UpdateLinkData()
{
    Team team = GetWrestlers();
    team.RemoveIf([](const Ptr<WrestlerItem>& superstar) { return !superstar; });
    const Team foes = GetPVPOpponentWrestlers();
    LinkBonusController::Instance()->UpdateLinkBonuses(team, foes);
    const Ptr<LKOpponentData> opponent = State().PVPOpponent = selectedOpponent();
    if (const Ref<BoostController>& boosts = BoostController::Instance())
        boosts->UpdatePreviewBoosts(team, foes, /*isFightCard=*/false, opponent ? opponent->flagManager : nullptr);
    PVEPrepScreenController::UpdateLinkAndTrainerIcons(mSlotScripts, /*isOpponent=*/false, team);
    PVEPrepScreenController::ShowBoostCount(Val_BoostCounter, team, /*isOpponent=*/false);
    PVPOpponentMatchTileScript::ShowLink(LinkArt, team.empty() ? nullptr : team[0], /*isOpponent=*/false);
    if (const Ref<PVPOpponentMatchTileScript> tile = opponents->Current()) tile->UpdateLinkBadge();
}

// ---- Opponents

static void GoHome()
{
    if (BottomMenuController::HasInstance()) BottomMenuController::Instance()->BackToHomeMenu();
}

void PVPOffensiveSSController::ShowOpponents()
{
    if (IsRevenge) return opponents->PopulateLockedOpponent(opp);
    const auto tell = [](const char* title, const char* body, Callback<> done, const char* button) {
        SimplePopupController::Instance()->ShowMessage(
            ZQXLocalization::Get(title), ZQXLocalization::Get(body), std::move(done), ZQXLocalization::Get(button));
    };
    if (!UIManager::enablePVP) return tell("!!PVP_MAINTENANCE", "!!THIS_FUTURE_IS_UNDER_MAINTENANCE", &GoHome, "!!BUTTON_OK");
    const Ptr<LKTournamentPlayerData> standing = Standing();
    if (!standing || standing->opponents.empty())
        return tell("!!R36_OPP_NOT_FOUND_POPUP_TITLE", "!!R36_OPP_NOT_FOUND_POPUP_BODY", Bind(this, &PVPOffensiveSSController::Back),
            "!!R36_OPP_NOT_FOUND_POPUP_BTN_OK");
    opponents->PopulateOpponentsData(standing->opponents);
    UpdateButtons();
}

Ptr<LKOpponentData> PVPOffensiveSSController::selectedOpponent() const
{
    const Ref<PVPOpponentMatchTileScript> tile = IsDefence() ? nullptr : opponents->Current();
    return tile ? tile->data() : nullptr;
}

PVPOffensiveSSController::Team PVPOffensiveSSController::GetPVPOpponentWrestlers() const
{
    const Ref<PVPOpponentMatchTileScript> tile = IsDefence() ? nullptr : opponents->Current();
    return tile ? tile->opponentItems : Team();
}

void PVPOffensiveSSController::OnOpponentChanged()
{
    Team foes = GetPVPOpponentWrestlers();
    foes.resize(State().OpponentWrestlers.size());
    State().OpponentWrestlers = foes;
    ShowFigures(rivals, foes);
    PlayTween(rivalsTween);
    UpdateButtons();
    UpdateLinkData();
    UpdateRPSFX(IsRevenge ? 1 : 0);
}

void PVPOffensiveSSController::UpdateRPSFX(float delay)
{
    PVEPrepScreenWrestlerSlot::MakeAdvantages(mSlotScripts, RPSAdvantageTemplate, RPSAdvantageTemplateLowrez);
    for (const Ref<PVEPrepScreenWrestlerSlot>& slot : mSlotScripts) slot->UpdateRPSFXSequence(delay);
    const Ref<PVPOpponentMatchTileScript> tile = opponents->Current();
    if (!tile) return;
    PVEPrepScreenWrestlerSlot::MakeAdvantages(tile->slotScripts(), RPSAdvantageTemplate, RPSAdvantageTemplateLowrez);
    for (const Ref<PVEPrepScreenWrestlerSlot>& slot : tile->slotScripts()) slot->PopupParent = infoParent;
    tile->UpdateRPSFXSequence(delay);
}

// ---- Other opponents, for a price that grows with each change

int64_t PVPOffensiveSSController::CalculateRefreshMatchMakingCost(int refreshes)
{
    const VersusConfigDataManager_R36& config = VersusConfigDataManager_R36::Instance();
    const float cost = config.MatchmakingRefreshBaseCost +
                       config.MatchmakingRefreshBaseCost * std::pow(float(std::max(refreshes, 0)), config.MatchmakingExponentValue);
    constexpr float kMost = 1e15f;
    return int64_t(std::clamp(cost, 0.0f, kMost));
}

Routine PVPOffensiveSSController::WatchRefreshPrice()
{
    while (true) {
        co_await Seconds(1);
        const Ptr<LKTournamentPlayerData> standing = Standing();
        if (!standing || TFUtils::EpochTimeUint() < standing->nextMatchmakingRefreshTime) continue;
        standing->ResetManualmatchMakingRefreshCount();
        UpdateButtons();
    }
}

void PVPOffensiveSSController::OnClickRefreshMatchMaking()
{
    const Ptr<LKTournamentPlayerData> standing = Standing();
    if (!standing || m_isSending || IsRevenge || opponents->IsPresenting()) return;
    const int64_t cost = CalculateRefreshMatchMakingCost(standing->manualMatchmakingRefreshCount);
    if (PlayerInfoScript::Resources().SoftCurrency() < cost)
        return SimplePopupController::Instance()->ShowSoftCurrencyPurchasePrompt(
            "", "", cost, nullptr, /*takeToStore=*/true, "", ZQXLocalization::Get("!!NEED_MONEY_TITLE"));
    FindOthers(*standing);
}

void PVPOffensiveSSController::FindOthers(const LKTournamentPlayerData& standing)
{
    m_isSending = true;
    Multiplayer::ExecuteWithBlocking(
        Multiplayer::VersusRefreshMatchMaking(standing.tourneyID)->IfLost(Bind(this, [](PVPOffensiveSSController& self, bool) {
            self.m_isSending = false;
        })));
}

// The server protects opponents from too many fights: after some of those, others come by themselves.
void PVPOffensiveSSController::OnStartRefused(int code, int shielded)
{
    const Ptr<LKTournamentPlayerData> standing = Standing();
    const bool isDue = code == int(LarkspurErrorCode::VERSUS_OPPONENT_SHIELDED) && shielded > 0 &&
                       shielded >= VersusConfigDataManager_R36::Instance().ShieldCountLimit;
    if (isDue && standing && !m_isSending && !IsRevenge) FindOthers(*standing);
}

void PVPOffensiveSSController::OnRefreshed(int count, const List<Ptr<LKOpponentData>>& found)
{
    m_isSending = false;
    const Ptr<LKTournamentPlayerData> standing = Standing();
    if (!standing) return;
    standing->UpdateManualRefreshmatchMakingCount(count);
    if (!found.empty()) {
        standing->UpdateOpponentsData(found);
        ShowOpponents();
    }
    UpdateButtons();
}

void PVPOffensiveSSController::OnRefreshRefused(int code)
{
    m_isSending = false;
    ProcessPVPMatchStartError(code); // the showdown may be over
}

// ---- The defence

void PVPOffensiveSSController::OnClickSetDefense()
{
    const Ptr<LKTournamentPlayerData> standing = Standing();
    const Ptr<VersusTourneyItemData> tourney = Tourney();
    if (!standing || !tourney || m_isSending || !VersusTourneyDataManager_R36::Instance().ContainsKey(tourney->ID)) return;
    List<std::string> ids;
    for (const Ptr<WrestlerItem>& superstar : standing->defensiveSS)
        if (superstar) ids.Add(std::string(superstar->Form->ID));
    if (ids.size() < 2) return;
    if (standing->HasInvalidWrestlerInDefensives())
        return SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!ERROR"),
            ZQXLocalization::Get("!!SUBSCRIPTION_JQVS_CANNOTUSE"), Bind(this, &PVPOffensiveSSController::Back),
            ZQXLocalization::Get("!!BUTTON_RETURN"));
    m_isSending = true;
    Multiplayer::ExecuteWithBlocking(
        Multiplayer::VersusSetDefensive(tourney->ID, ids)->IfLost(Bind(this, [](PVPOffensiveSSController& self, bool) {
            self.m_isSending = false;
        })));
}

// A new showdown counts as joined once the server has listed it.
void PVPOffensiveSSController::OnDefenceSet()
{
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    if (hub && hub->CurrentTournament && hub->IsJoinedTournament(hub->CurrentTournament->ID)) return Back();
    Toast("!!VERSUS_JOINED"); // he has chosen nobody yet
    Multiplayer::ExecuteWithBlocking(
        Multiplayer::GetVersusTourneyDataAll(Bind(this, [](PVPOffensiveSSController& self, bool, const Value&) {
            self.Back();
        }))->AlsoIfLost());
}

void PVPOffensiveSSController::OnDefenceRefused(int code)
{
    m_isSending = false;
    TellRefusal(code);
}

// ---- Buttons

void PVPOffensiveSSController::OnBookButtonPressed(int slot)
{
    using MenuMode = RosterInventoryController::MenuMode;
    SelectedSlot = slot;
    const auto info = New<ScreenInfo>();
    info->Add("Mode", NameOf(IsDefence() ? MenuMode::PVP_DefenseSelect : MenuMode::PVP_OffenseSelect));
    info->Add("ExcludeSS", GetCurrentExcludedSS());
    if (const std::string present = GetCurrentSSID(); !present.empty()) info->Add("Current", present);
    info->Add("genderRequire", GetGenderOfSlot(slot));
    UIManager::Instance()->QueuePush("frontEnd_roster_default", info);
}

void PVPOffensiveSSController::OnClickManage(int slot)
{
    const Team team = GetPlayerWrestlers();
    const Ptr<WrestlerItem> wrestler = slot >= 0 && slot < team.Count() ? team[size_t(slot)] : nullptr;
    if (!wrestler) return;
    PlayerInfoScript::Resources().SetCurrentWrestler(wrestler, slot, /*skipJQVSVerification=*/true);
    RosterSuperstarHubController::ManagingSlot = slot;
    const PanelFromEnum from = IsDefence() ? PanelFromEnum::PVP_DefensiveSS : PanelFromEnum::PVP_OffensiveSS;
    UIManager::Instance()->QueuePush("frontEnd_roster_ss",
        New<ScreenInfo>(ScreenInfo{{"wrestler", wrestler}, {"panelFrom", from}, {"check_equip_mentor_game_mode", true}}));
}

void PVPOffensiveSSController::OnClickFlag()
{
    constexpr int kFromPreparation = 104;
    UIManager::Instance()->QueuePush("frontEnd_flag_slot_main", New<ScreenInfo>(ScreenInfo{{"Mode", kFromPreparation}}));
}

void PVPOffensiveSSController::OnRPSInfoPressed() { UIManager::Instance()->QueuePush("all_rps_popup"); }

void PVPOffensiveSSController::OnClickSuperstarInfos()
{
    if (opponents->IsPresenting()) return;
    const Ref<PVPOpponentMatchTileScript> tile = IsDefence() ? nullptr : opponents->Current();
    List<Ref<PVEPrepScreenWrestlerSlot>> both = tile ? tile->slotScripts() : List<Ref<PVEPrepScreenWrestlerSlot>>();
    both.AddAll(mSlotScripts);
    infos->Show(both, /*inInvasion=*/false);
}

void PVPOffensiveSSController::OnCloseSuperstarInfos() { infos->Close(); }

// Nobody fights with an empty place: then "Fight" leads to those who could stand there.
void PVPOffensiveSSController::OnClickStartBattle()
{
    const int empty = GetPlayerWrestlers().IndexOf(nullptr);
    if (empty >= 0) OnBookButtonPressed(empty + 1);
    else VersusStart::Begin(*this);
}
