#include "battle/preparation/PVEPrepScreenController.h"

#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXTemplateManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/FeatureGating.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "battle/preparation/BattleEntry.h"
#include "battle/preparation/LineUp.h"
#include "battle/preparation/MatchRules.h"
#include "battle/preparation/PVEPrepScreenWrestlerLayoutTile.h"
#include "battle/preparation/PVEPrepScreenWrestlerSlot.h"
#include "battle/results/RewardManager.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/ConsumableData.h"
#include "battle/rules/LinkBonusController.h"
#include "battle/rules/SpecialMatchTypeMethods.h"
#include "battle/session/AutoPlayAndSpeedUpUI_R58.h"
#include "battle/session/BattleModeUtil_R58.h"
#include "campaign/Chapter_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/MapCylinderController.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEQuestInfoTileScript.h"
#include "campaign/PVERewards.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "campaign/RewardTexts.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/Text.h"
#include "events/contests/superstars/UICSSBonusPrematchController_R44.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudOpponentSelectionController.h"
#include "items/CurrencyData.h"
#include "items/flags/FlagManager.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "pvp/cards/FightCard.h"
#include "pvp/LKOpponentData.h"
#include "pvp/PVPHubController.h"
#include "superstars/figures/FigurePicture.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/mentors/MentorDontShowAgainPopup_R49.h"
#include "superstars/mentors/PrematchMentors.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/stage/FrontEndWrestlerController.h"
#include "superstars/stage/FrontEndWrestlerLoader.h"
#include "tutorial/TutorialController.h"
#include "ui/ScreenReports.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

// ---- Title

static std::string TitleOf(const QuestData& quest)
{
    if (!quest.LevelName().empty()) {
        const std::string number(quest.LevelNo());
        return (number.empty() ? "" : number + " - ") + ZQXLocalization::Get(quest.LevelName());
    }
    const List<Ptr<QuestLoadoutData>> foes = quest.SetLoadouts();
    const int count = std::min(quest.MatchType() == SpecialMatchType::TagTeam ? 2 : 1, foes.Count());
    std::string names;
    for (int i = 0; i < count; ++i) {
        const Ptr<QuestLoadoutData>& foe = foes[size_t(i)];
        const Ptr<WrestlerData> wrestler = foe ? WrestlerDataManager::Instance().GetData(foe->WrestlerID()) : nullptr;
        if (wrestler) names += (names.empty() ? "" : "/") + ZQXLocalization::Get(wrestler->Name());
    }
    return names;
}

// Says beside it how hard the match is, and what the player has reached in it.
static std::string GetPrematchTitle()
{
    if (PlayerInfoScript::State().IsFactionFeud) return "!!NAV_TITLE_FACTION_FEUD";
    TopMenuTitleBarController& bar = *TopMenuTitleBarController::Instance();
    if (bar.CanShowChapterScore()) bar.ShowBestNodeScoreInPreMatch();
    const Ref<PVEQuestInfoTileScript> info = FindScreen<PVEQuestInfoTileScript>();
    const Ptr<QuestData> quest = info ? info->GetLastSelectedQuest() : PlayerInfoScript::State().CurrentActiveQuest;
    if (!bar.CheckCylinderFightCard()) {
        bar.ShowDifficulty(true, /*showStars=*/true);
        return quest ? TitleOf(*quest) : "";
    }
    const std::string chapter = ZQXLocalization::Get(bar.currentFightCard->Chapter->Name());
    bar.ShowDifficulty(true, /*showStars=*/false, /*showStarTally=*/false, chapter);
    return quest ? std::string(quest->LevelNo()) + " - " + ZQXLocalization::Get(quest->LevelName()) : chapter;
}

static const ScreenFacts s_facts(
    "frontEnd_event", {.menusOnTop = {{MenuType::RBEEvent}}, .title = &GetPrematchTitle, .waitsFor = ScreenData::Perks, .preload = 2});

DESCRIBE(PVPLabels) { FIELDS(InfoGroup, League, PlayerName, PlayerTalent, Boosts) }

DESCRIBE(PVEPrepScreenController)
{
    TEMPLATE("Prefabs/frontEnd_event");
    FIELD(playerSlots).Size(3);
    FIELD(opponentSlots).Size(3);
    FIELD(playerFigures).Size(3);
    FIELD(opponentFigures).Size(3);
    FIELD(sides).Size(2);
    FIELD(crews).Size(2);
    FIELD(labels).Size(2);
    FIELDS(startButton, rewards, rewardsTitle, rewardTilePrefab, layoutTile, RPSAdvantagePrefab, RPSAdvantagePrefab_lowres)
    OPTIONAL_FIELDS(infoParent, switchGenderButton, flagButton, consumableButton, rulesButton, autoPlay, contestBonus, rule, ruleTitle,
        ruleText, rewardsNote, requirementGroup, requirementText, consumableText, flagText, mTorvoQuestBadges)
    BUTTONS(OnClickStart, OnClickSwitchGender, OnClickFlags, OnClickClasses, OnClickConsumables, OnClickRules)
}

using Slots = List<Ref<PVEPrepScreenWrestlerSlot>>;

static GameStateData& State() { return PlayerInfoScript::State(); }

// ---- Without the screen

Ptr<WrestlerItem> PVEPrepScreenController::BuildOpponentWrestler(const QuestLoadoutData& loadout, double health)
{
    return New<WrestlerItem>(loadout, health);
}

int PVEPrepScreenController::GetWrestlerCount(const QuestData& quest)
{
    return State().IsPVP ? 2 : SpecialMatchTypeMethods::GetOpponentCount(quest.MatchType());
}

std::string PVEPrepScreenController::GetRequirementText(std::string_view requirement)
{
    if (const Ptr<EraAndStableData> group = EraAndStableDataManager::Instance().GetData(requirement))
        return ZQXLocalization::Get(group->Name());
    if (const Ptr<WrestlerData> superstar = WrestlerDataManager::Instance().GetData(requirement))
        return ZQXLocalization::Get(superstar->Name());
    const int trainers = TrainerDataManager::GetRequiredTrainerCountForMatch(requirement);
    if (trainers < 1) return {};
    return ZQXLocalization::FillTag("!!TRAINER_REQUIRED_IN_QUESTMAP", "<count>", std::to_string(trainers));
}

void PVEPrepScreenController::UpdateLinkAndTrainerIcons(const Slots& slots, bool isOpponent, const Team& team)
{
    for (const Ref<PVEPrepScreenWrestlerSlot>& slot : slots) {
        if (!slot || slot->IsOpponent != isOpponent || !slot->Wrestler || !team.Contains(slot->Wrestler)) continue;
        slot->UpdateLinkIcon(bool(LinkBonusController::Instance()->GetLinkBoostWithWrestler(*slot->Wrestler, isOpponent)));
        const BuffList buffs = TrainerDataManager::Instance().GetActiveBuff(*slot->Wrestler, TrainerDataManager::Order::OfTable);
        slot->UpdateTrainerBuffCount(TrainerDataManager::GetFilteredBuff(buffs, TrainerData::TrainerType::User).Count());
    }
}

void PVEPrepScreenController::ClearStage()
{
    if (!FrontEndWrestlerLoader::HasInstance() || !FrontEndWrestlerLoader::Instance()->templateObject) return;
    const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance();
    stage->UnloadWrestlerModel(1);
    stage->SwitchWrestlerCam(WrestlerCamMode::None);
}

// ---- The stack

void PVEPrepScreenController::Setup()
{
    const Ref<SceneObject> advantage =
        ZQXTemplateManager::FixPrefab(ZQXLODManager::IsLowEndDevice() ? RPSAdvantagePrefab_lowres : RPSAdvantagePrefab);
    for (const Slots& side : {playerSlots, opponentSlots})
        for (const Ref<PVEPrepScreenWrestlerSlot>& slot : side) {
            slot->PopupParent = infoParent;
            Instantiate(advantage, slot->classAdvantage);
        }
    const Ref<PrematchMentors> mentors = GetComponentBelow<PrematchMentors>();
    for (size_t i = 0; i < playerSlots.size(); ++i) {
        playerSlots[i]->SubscribeHealWrestlerEvent(Bind(this, &PVEPrepScreenController::ShowLineUps));
        if (mentors && i < mentors->slots.size()) playerSlots[i]->mentorSlot = mentors->slots[i];
    }
}

void PVEPrepScreenController::SetBattleMode(const ScreenInfo* info)
{
    GameStateData& state = State();
    LineUp::TakeBack();
    isFactionFeud = info && info->TryGet<bool>("isFactionFeud");
    if (isFactionFeud) {
        state.SetFactionFeudBattleMode(true);
        state.SetActiveQuest(nullptr, nullptr); // the last quest's rules are not those of the feud
    } else if (info && info->KeyExists("isPVE") && !info->TryGet<bool>("isPVE")) {
        state.SetPvpBattleMode(true);
        if (const Ref<PVPHubController>& hub = PVPHubController::Instance())
            state.PVPOpponent = std::exchange(hub->SelectedOpponent, nullptr);
    } else if (state.CurrentActiveQuest && state.CurrentActiveQuest->Chapter() && state.CurrentActiveQuest->Chapter()->IsFightCard()) {
        state.SetFightCardBattleMode(true);
    } else {
        state.SetPveBattleMode(true);
    }
    m_Quest = state.CurrentActiveQuest;
}

Routine PVEPrepScreenController::PushRoutine(Ptr<ScreenInfo> info)
{
    SetBattleMode(info.get());
    LKAnalyticsManager::TriggerInterstitialForLeanPlum("trigger.interstitial_prep", "", "");
    ForgetPreviousWrestlers();
    LineUp::SetOpponents();
    LineUp::RelieveStandIns();
    if (const auto chosen = isFactionFeud ? info->TryGet<Ptr<WrestlerItem>>("factionFeudWrestler") : nullptr)
        PlayerInfoScript::Resources().SetCurrentWrestler(chosen, 0, /*skipJQVSVerification=*/true);
    Populate();
    layoutTile->ShowSpecialRules(isFactionFeud);
    ShowAutoPlay();
    UpdateCSSBonus(/*setup=*/true, m_Quest.get());
    co_await UIScreen::PushRoutine(info);
    // Who comes straight from a battle finds the tabs still there, over the button that starts the next one.
    if (BottomMenuController::HasInstance()) BottomMenuController::Instance()->HideBottomMenuButtons();
}

Routine PVEPrepScreenController::PopRoutine()
{
    layoutTile->HideSpecialRules();
    ClearStage();
    return UIScreen::PopRoutine();
}

void PVEPrepScreenController::OnFocus()
{
    UIScreen::OnFocus();
    Populate();
    layoutTile->ShowSpecialRules(isFactionFeud);
    UpdateCSSBonus(/*setup=*/false, m_Quest.get());
}

void PVEPrepScreenController::UpdateCSSBonus(bool setup, ICSSTour_R44* tour)
{
    if (!contestBonus) return;
    const Team& slots = State().PlayerWrestlers;
    const Team lineUp(slots.begin(), slots.begin() + LineUp::PlayerSlots());
    if (!setup) contestBonus->OnFocusScreen(lineUp);
    else if (tour) contestBonus->Setup(*tour, lineUp);
}

void PVEPrepScreenController::RedrawFactionFeudData()
{
    if (!isFactionFeud) return;
    LineUp::SetOpponents();
    ShowLineUps();
    ShowNames();
}

void PVEPrepScreenController::ManagedUpdate()
{
    if (Clock::Game() < m_nextRefresh) return;
    m_nextRefresh = Clock::Game() + 1;
    for (const Ref<PVEPrepScreenWrestlerSlot>& slot : playerSlots) slot->Refresh();
}

// ---- What it shows

void PVEPrepScreenController::ShowAutoPlay()
{
    const Ptr<PlayerAutoPlayInfo> info = BattleModeUtil_R58::GetPlayerAutoPlayInfo(BattleModeSpecific::None);
    const bool isTaught = !TutorialController::HasInstance() || TutorialController::Instance()->IsBlockComplete("AutoplayR58");
    const bool isOffered = isTaught && info && info->isUnlocked;
    Switch(autoPlay, isOffered);
    if (isOffered && autoPlay) autoPlay->SetUpForAutoplay(info, AutoPlayAndSpeedUpUI_R58::DisplayType::Prematch);
}

void PVEPrepScreenController::Populate()
{
    LineUp::FillPlayerSlots();
    ShowLineUps();
    ShowNames();
    ShowQuest();
    ShowRewards();
    const auto& league = PlayerInfoScript::League();
    const bool isTaught = !TutorialController::HasInstance() || TutorialController::Instance()->IsFlagTutorialFinished();
    Switch(flagButton, league.IsFeatureUnlocked(FeatureGating::Perks) && isTaught);
    Switch(consumableButton, UIManager::Consumable_r11_Active && TutorialController::IsFTUEComplete());
    ShowConsumables();
    const Ptr<ChapterData> chapter = m_Quest ? m_Quest->Chapter() : nullptr;
    const bool isAsked = chapter && NewbieTorvoQuestBadgeManager_R33::CheckBattleTorvoMission(*chapter);
    for (const TorvoBadgeData& badge : mTorvoQuestBadges) badge.Populate(isAsked);
    ShowFlags();
}

void PVEPrepScreenController::ShowFlags()
{
    const Ptr<FlagManager>& flags = PlayerInfoScript::Resources().playerFlagManager;
    List<std::string> names;
    if (flags)
        for (const Ptr<FlagData>& flag : flags->GetUserFlagIcon(FlagEffectType::PVE)) names.Add(ZQXLocalization::Get(flag->name));
    Write(flagText, names.empty() ? ZQXLocalization::Get("!!FLAG_SLOT_FREE") : JoinTexts(names, ", "));
}

void PVEPrepScreenController::ShowConsumables()
{
    const bool isOpen = PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::Props);
    if (const Ref<Button> button = consumableButton ? consumableButton->GetComponent<Button>() : nullptr) button->SetInteractable(isOpen);
    if (!isOpen) return Write(consumableText, PlayerLeagueManager::WhenOpens(FeatureGating::Props));
    std::string names;
    for (const std::string& id : PlayerInfoScript::Player().SelectedConsumableIDs) {
        const Ptr<ConsumableData> row = id.empty() ? nullptr : ConsumableDataManager::Instance().GetData(id, /*allowNull=*/true);
        const Ptr<CurrencyData> currency = row ? row->ConsumableCurrency() : nullptr;
        if (currency && PlayerInfoScript::Resources().GetCurrencyAmount(currency->ID) > 0)
            names += (names.empty() ? "" : ", ") + currency->CurrencyName();
    }
    Write(consumableText, names.empty() ? ZQXLocalization::Get("!!PROPS_FREE_PLACE_DESC") : names);
}

static void Fill(const Slots& slots, const List<Ptr<WrestlerItem>>& team, bool isOpponent, int count)
{
    for (int i = 0; i < slots.Count(); ++i) {
        slots[size_t(i)]->SetVisible(i < count);
        if (i < count) slots[size_t(i)]->Populate(team[size_t(i)], isOpponent, i);
    }
}

// Fewer superstars are shown larger.
static float ScaleFor(int count) { return count <= 1 ? 1 : count == 2 ? 0.92f : 0.76f; }

static void Show(const List<Ref<FigurePicture>>& figures, const List<Ptr<WrestlerItem>>& team)
{
    for (size_t i = 0; i < figures.size(); ++i) {
        const Ptr<WrestlerItem> wrestler = i < team.size() ? team[i] : nullptr;
        Switch(figures[i], bool(wrestler));
        if (!wrestler) continue;
        figures[i]->SetLook(FighterLook::Of(*wrestler));
        figures[i]->Play(wrestler->IsPlayerOwned && wrestler->IsInjured() ? "Tired" : "Idle");
    }
}

void PVEPrepScreenController::ShowLineUps()
{
    const int own = LineUp::PlayerSlots(), foes = std::min(LineUp::Opponents().Count(), opponentSlots.Count());
    Fill(playerSlots, State().PlayerWrestlers, /*isOpponent=*/false, own);
    Fill(opponentSlots, State().OpponentWrestlers, /*isOpponent=*/true, foes);
    Show(playerFigures, LineUp::Player());
    Show(opponentFigures, LineUp::Opponents());
    const float scales[2] = {ScaleFor(own), ScaleFor(foes)};
    for (size_t side = 0; side < 2; ++side) {
        sides[side]->GetTransform().SetLocalScale({scales[side], scales[side], 1});
        crews[side]->GetTransform().SetLocalScale({side == 0 ? scales[side] : -scales[side], scales[side], 1}); // face to face
    }
    UpdateBoosts();
    for (const Ref<PVEPrepScreenWrestlerSlot>& slot : playerSlots) slot->UpdateUIMentorSlot(LineUp::Player());
    SetTalentScore(GetWrestlerListForPrep());
    UpdateStartButtonStatus();
    for (const Slots& side : {playerSlots, opponentSlots})
        for (const Ref<PVEPrepScreenWrestlerSlot>& slot : side) slot->UpdateRPSFXSequence(0);
}

// Some boosts together may be worth more than the rules allow.
void PVEPrepScreenController::ShowBoostCount(const Ref<Text>& label, const Team& team, bool isOpponent)
{
    int count = 0;
    bool isCapped = false;
    for (const Ptr<WrestlerItem>& wrestler : team) {
        count += BoostController::GetBoostCountOfWreslter(*wrestler, isOpponent, /*usedInInvasion=*/false);
        wrestler->UpdateWrestlerInfoBeforeCap(isOpponent);
        isCapped = isCapped || wrestler->IsBeenCap();
    }
    Switch(label, count > 0);
    Write(label, Format(ZQXLocalization::Get(isCapped ? "!!PREP_BOOSTS_CAPPED" : "!!PREP_BOOSTS"), count));
}

void PVEPrepScreenController::UpdateBoosts()
{
    const Team player = LineUp::Player(), foes = LineUp::Opponents();
    LinkBonusController::Instance()->UpdateLinkBonuses(player, foes);
    if (const Ref<BoostController>& boosts = BoostController::Instance())
        boosts->UpdatePreviewBoosts(player, foes, State().IsFightCard, LineUp::OpponentFlags());
    UpdateLinkAndTrainerIcons(playerSlots, false, player);
    UpdateLinkAndTrainerIcons(opponentSlots, true, foes);
    ShowBoostCount(labels[0].Boosts, player, false);
    ShowBoostCount(labels[1].Boosts, foes, true);
}

// People stand there with their own name.
void PVEPrepScreenController::ShowNames()
{
    const Ptr<FactionFeudMember> member = isFactionFeud ? LineUp::FeudOpponent() : nullptr;
    const Ptr<LKOpponentData> person = State().IsPVP ? State().PVPOpponent : nullptr;
    std::string names = Text::Literal(member ? member->name : person ? person->playerName : "");
    const auto foes = LineUp::Opponents();
    for (int i = 0; !member && !person && i < foes.Count(); ++i)
        names += (i == 0 ? "" : i + 1 == foes.Count() ? " & " : ", ") + ZQXLocalization::Get(foes[size_t(i)]->Form->Name());
    Write(labels[0].PlayerName, Text::Literal(PlayerInfoScript::Player().Name));
    Write(labels[1].PlayerName, names);
    Write(labels[1].League, person ? person->currentLeagueName : "");
    for (const PVPLabels& side : labels) Switch(side.InfoGroup, isFactionFeud || State().IsPVP);
}

// Men fight men, and women women. Newcomers wonder where their strongest is.
static bool LeavesOutTheBest(int slot)
{
    constexpr int kKnowsItByThen = 3; // league
    if (PlayerInfoScript::League().CurrentLeagueLevel() >= kKnowsItByThen) return false;
    Ptr<WrestlerItem> best;
    for (const Ptr<WrestlerItem>& wrestler : PlayerInfoScript::Resources().Wrestlers)
        if (wrestler && wrestler->Form && (!best || wrestler->Talent() > best->Talent())) best = wrestler;
    return best && !best->IsMatchGender(LineUp::GenderOf(slot));
}

void PVEPrepScreenController::ShowQuest()
{
    const MatchRule special = m_Quest ? FindMatchRule(*m_Quest) : MatchRule();
    Switch(rule, !special.title.empty());
    const bool isTicketed = m_Quest && m_Quest->Chapter() && m_Quest->Chapter()->IsTicketedEventR46();
    Switch(rulesButton, m_Quest && PlayerInfoScript::Books().CanActiveRulePopup(isTicketed));
    Write(ruleTitle, special.title);
    Write(ruleText, special.text);

    std::string required;
    for (int slot = 0; slot < LineUp::PlayerSlots(); ++slot) {
        const std::string kind = LineUp::RequirementOf(slot);
        if (kind.empty() && !LeavesOutTheBest(slot)) continue;
        const std::string name = LineUp::WhoMayStand(kind, LineUp::GenderOf(slot));
        if (!name.empty() && required.find(name) == required.npos) required += (required.empty() ? "" : ", ") + name;
    }
    Switch(requirementGroup, !required.empty());
    Write(requirementText, ZQXLocalization::Fill("!!PREP_REQUIREMENT", required));
    Switch(switchGenderButton, m_Quest && m_Quest->isUniversalNode() && m_Quest->MatchType() == SpecialMatchType::Single);
}

// The bonus for the first win comes first, for as long as it is to be had.
void PVEPrepScreenController::ShowRewards()
{
    Empty(rewards);
    Switch(rewardsTitle, bool(m_Quest));
    if (!m_Quest) return;
    const int won = StarsWonIn(m_Quest, PlayerInfoScript::Player().GameDifficulty);
    List<Ptr<RewardEntry>> prizes;
    std::string note;
    if (const std::string reward = won > 0 ? "" : m_Quest->FirstWinReward(); !reward.empty()) {
        const auto first = New<RewardEntry>(reward);
        const char* const when = State().IsFightCard ? "!!PREP_CARD_WIN" : "!!PREP_FIRST_WIN"; // each run of a card pays it again
        note = ZQXLocalization::Fill(when, (first->Amount > 1 ? Grouped(first->Amount) + " " : "") + first->DisplayName());
        prizes.Add(first);
    }
    Write(rewardsNote, note);
    for (const Ptr<RewardEntry>& prize : m_Quest->CurrencyRewards()) prizes.Add(prize);
    for (const Ptr<RewardEntry>& prize : prizes) {
        if (!prize->ItemRewarded || prize->Amount < 1) continue;
        const Ref<RewardTileScript> tile = Instantiate(rewardTilePrefab, rewards)->GetComponentBelow<RewardTileScript>();
        tile->Populate(prize);
        if (prize->itemID == "PlayerRankXP") tile->SetAmountText("+" + Grouped(prize->Amount)); // not how much the player has
    }
}

// ---- The line-ups

PVEPrepScreenController::Team PVEPrepScreenController::GetPlayerWrestlers() const { return LineUp::Player(); }

PVEPrepScreenController::Team PVEPrepScreenController::GetWrestlerListForPrep() const
{
    Team prepared = LineUp::Player();
    for (const Ptr<WrestlerItem>& foe : LineUp::Opponents()) prepared.Add(foe);
    return prepared;
}

void PVEPrepScreenController::DisplayWrestlerSlots(const Ptr<WrestlerItem>& wrestler, int slot, bool isOpponent, bool heal)
{
    const Slots& side = isOpponent ? opponentSlots : playerSlots;
    if (slot < 0 || slot >= side.Count()) return;
    side[size_t(slot)]->Populate(wrestler, isOpponent, slot);
    if (heal) side[size_t(slot)]->Refresh();
    SetTalentScore(GetWrestlerListForPrep());
}

void PVEPrepScreenController::SetTalentScore(const Team& prepared)
{
    int talents[2] = {};
    for (const Ptr<WrestlerItem>& wrestler : prepared) talents[wrestler->IsPlayerOwned ? 0 : 1] += wrestler->Talent();
    for (size_t side = 0; side < labels.size(); ++side)
        Write(labels[side].PlayerTalent, ZQXLocalization::Fill("!!PREP_TALENT", ZQXLocalization::GetFormattedNumber(talents[side])));
}

void PVEPrepScreenController::UpdateStartButtonStatus()
{
    const Team player = LineUp::Player();
    const bool isReady = player.Count() == LineUp::PlayerSlots() && (!m_Quest || m_Quest->CanFightThisMatch(player));
    if (const Ref<GreyOut> grey = startButton->GetComponent<GreyOut>()) grey->SetFactor(isReady ? 0 : 1);
}

void PVEPrepScreenController::UpdateRPSFX()
{
    for (const Slots& side : {playerSlots, opponentSlots})
        for (const Ref<PVEPrepScreenWrestlerSlot>& slot : side) slot->UpdateRPSFX();
}

void PVEPrepScreenController::SwapSSOrder() { std::swap(State().PlayerWrestlers[0], State().PlayerWrestlers[1]); }

Ptr<WrestlerItem> PVEPrepScreenController::GetWrestlerGroupToExclude(const Team& prepared, int slot)
{
    const size_t partner = slot == 1 ? 1 : 0;
    const bool hasPartner = prepared.Count() >= 3 && (slot == 1 || slot == 2) && prepared[partner]->IsPlayerOwned;
    return hasPartner ? prepared[partner] : nullptr; // in a triple threat the second one is a foe
}

Ptr<WrestlerItem> PVEPrepScreenController::GetCurrentExcludedSS() const
{
    return GetWrestlerGroupToExclude(GetWrestlerListForPrep(), SelectedSlot);
}

std::string PVEPrepScreenController::GetCurrentSSID() const
{
    const Ptr<WrestlerItem>& wrestler = State().PlayerWrestlers[size_t(SelectedSlot - 1)];
    return wrestler ? std::string(wrestler->Form->ID) : "";
}

List<std::string> PVEPrepScreenController::GetCurrentRequirement() const
{
    const std::string requirement = LineUp::RequirementOf(SelectedSlot - 1);
    return requirement.empty() ? List<std::string>() : List<std::string>{requirement};
}

// ---- Buttons

void PVEPrepScreenController::OnBookButtonPressed(int slot)
{
    using MenuMode = RosterInventoryController::MenuMode;
    SelectedSlot = slot;
    const auto info = New<ScreenInfo>();
    info->Add("Mode", NameOf(isFactionFeud ? MenuMode::FactionFeud : State().IsFightCard ? MenuMode::FightCard : MenuMode::WrestlerSelect));
    info->Add("ExcludeSS", GetCurrentExcludedSS());
    info->Add("PvEPrepSlotSS", slot);
    if (const std::string required = LineUp::RequirementOf(slot - 1); !required.empty()) info->Add("RequiredSS", required);
    info->Add("PlayerWrestlerCount", LineUp::PlayerSlots());
    info->Add("OppWrestlerCount", LineUp::Opponents().Count());
    if (const std::string present = GetCurrentSSID(); !present.empty()) info->Add("Current", present);
    info->Add("genderRequire", LineUp::GenderOf(slot - 1));
    if (const std::optional<Team> chosen = LineUp::Chosen()) info->Add("wrestlers", *chosen);
    if (m_Quest && m_Quest->Chapter() && m_Quest->Chapter()->IsTicketedEventR46())
        if (const Ptr<Chapter_R46> inBook = PVEUtils_R46::GetChapter()) info->Add(std::string(EnforcerChapterKey), inBook);
    UIManager::Instance()->QueuePush("frontEnd_roster_default", info);
}

void PVEPrepScreenController::OnClickManage(int slot)
{
    const Ptr<WrestlerItem> wrestler = State().PlayerWrestlers[size_t(slot)];
    if (!wrestler) return;
    PlayerInfoScript::Resources().SetCurrentWrestler(wrestler, slot, /*skipJQVSVerification=*/true);
    RosterSuperstarHubController::ManagingSlot = slot;
    UIManager::Instance()->QueuePush("frontEnd_roster_ss",
        New<ScreenInfo>(ScreenInfo{{"wrestler", wrestler}, {"panelFrom", PanelFromEnum::PVE}, {"check_equip_mentor_game_mode", true}}));
}

void PVEPrepScreenController::OnClickOpponent()
{
    if (!isFactionFeud) return;
    if (const Ptr<FactionFeudMember> claimed = LineUp::FeudOpponent()) {
        constexpr int kChooseSuperstar = 1;
        UIManager::Instance()->QueuePush("frontEnd_factionFeud_opponentSelection",
            New<ScreenInfo>(ScreenInfo{
                {"data", FactionFeudManager::Instance()->curOpponentMatchup}, {"memberID", claimed->ID}, {"mode", kChooseSuperstar}}));
    } else if (const auto selection = FindOnStack<FactionFeudOpponentSelectionController>()) {
        selection->onClickNext();
    }
}

// Nobody fights with an empty place: then "Fight" leads to those who could stand there.
void PVEPrepScreenController::OnClickStart()
{
    for (int slot = 0; slot < LineUp::PlayerSlots(); ++slot)
        if (!State().PlayerWrestlers[size_t(slot)]) return OnBookButtonPressed(slot + 1);
    GetComponent<BattleEntry>()->StartPrepared();
}

void PVEPrepScreenController::OnClickSwitchGender()
{
    const Team present = State().PlayerWrestlers;
    PlayerInfoScript::Instance()->SwitchGenderType();
    if (!m_previous.empty()) State().PlayerWrestlers = m_previous;
    m_previous = present;
    Populate();
    if (const Ref<MapCylinderController> map = MapCylinderController::Instance()) map->UpdateUIForSelectedGender();
}

void PVEPrepScreenController::OnClickFlags()
{
    constexpr int kFromPreparation = 104;
    UIManager::Instance()->QueuePush("frontEnd_flag_slot_main", New<ScreenInfo>(ScreenInfo{{"Mode", kFromPreparation}}));
}
void PVEPrepScreenController::OnClickClasses() { UIManager::Instance()->QueuePush("all_rps_popup"); }
void PVEPrepScreenController::OnClickConsumables() { UIManager::Instance()->QueuePush("frontEnd_consumables_slot"); }
void PVEPrepScreenController::OnClickRules() { UIManager::Instance()->QueuePush("frontEnd_rules_popup_r46", New<ScreenInfo>()); }

static Routine AfterMentorPopup(Callback<> next)
{
    const auto isAsking = [] {
        const Ref<UIScreen> top = UIManager::Instance()->TopScreen();
        return top && As<MentorDontShowAgainPopup_R49>(top);
    };
    co_await Until([isAsking] { return !isAsking(); });
    next();
}
void PVEPrepScreenController::WaitToClosePopupMentorDontShowAgain(Callback<> next) { StartRoutine(AfterMentorPopup(std::move(next))); }
