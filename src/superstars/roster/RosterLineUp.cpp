// RosterInventoryController: choosing for a line-up.
#include "superstars/roster/RosterInventoryController.h"

#include "app/home/MenuType.h"
#include "app/profile/FeatureGating.h"
#include "app/profile/GameStateData.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "battle/rules/Enums.h"
#include "battle/rules/LinkBonusController.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "core/EngineUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Completion.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "factions/boss/FBLineupManager_R53.h"
#include "factions/invasion/attack/InvasionMapSetDefensiveTeam_r28.h"
#include "items/RewardEntry.h"
#include "pvp/club/FightClubController.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/PVPHubController.h"
#include "pvp/PVPOffensiveSSController.h"
#include "pvp/VersusTourneyItemData.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/mentors/UnlockMentorManager.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/moves/MoveTileCell.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/ToastController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/popups/WarningPopup_R53.h"
#include "ui/stack/GlobalBGScreenFadeController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

using Tile = RosterInventoryController::Tile;

static std::string Localized(std::string_view key) { return ZQXLocalization::Get(key); }
static GameStateData& State() { return PlayerInfoScript::State(); }
static LKResourceData& Owned() { return PlayerInfoScript::Resources(); }

template <class T>
static Ref<T> Opener()
{
    return UIManager::Instance()->TryGetScreen<T>();
}

// ---- The collection

void RosterInventoryController::OpenHub(const Ptr<WrestlerItem>& wrestler)
{
    constexpr float kDarkenSeconds = 0.5f;
    mSelectedSSGroupID = wrestler->Form->GroupID();
    PlaySound(selectWrestlerSound);
    RosterSuperstarHubController::Open(wrestler);
    if (const Ref<GlobalBGScreenFadeController> background = GlobalBGScreenFadeController::Instance())
        background->DarkenPanel(nullptr, kDarkenSeconds, /*isVipBackground=*/false);
}

// Of somebody whom the player doesn't own, the page shows whom shards would bring.
void RosterInventoryController::OnPortraitClicked(Tile tile)
{
    if (!mSelectActive || !tile->Wrestler) return;
    mSelectActive = false;
    const Ptr<WrestlerItem> wrestler = tile->Wrestler;
    if (wrestler->IsPlayerHas()) {
        Owned().SetCurrentWrestler(wrestler);
        return OpenHub(wrestler);
    }
    const Ptr<WrestlerItem> target = wrestler->GetShardTargetWrestlerItem();
    OpenHub(target->Form ? target : wrestler);
}

void RosterInventoryController::OnSecretWrestlerSelected(Tile) { PlayErrorSound(); }

void RosterInventoryController::OnNeedMoreTrainerPortraitClicked(Tile tile)
{
    if (!mSelectActive) return;
    mSelectActive = false;
    WrestlerToManage = tile->Wrestler;
    const std::string body =
        ReplaceAll(ZQXLocalization::FillTag("!!TRAINER_NEEDED_MESSAGE_BODY", "<trainer_count>", std::to_string(mSSRequiredTrainerCount)),
            "<ss_name>", WrestlerToManage->Form->Name());
    SimplePopupController::Instance()->ShowPrompt(Localized("!!TRAINER_NEEDED_MESSAGE"), body,
        Bind(this, &ThisClass::ManageForTrainer_Callback), Bind(this, &ThisClass::ManageForTrainer_Close_Callback),
        Localized("!!BUTTON_MANAGE"), Localized("!!BUTTON_CANCEL"));
}

void RosterInventoryController::ManageForTrainer_Callback()
{
    if (const Ptr<WrestlerItem> wrestler = std::exchange(WrestlerToManage, nullptr)) OpenHub(wrestler);
    FlagForFullRefresh();
}

void RosterInventoryController::ManageForTrainer_Close_Callback()
{
    mSelectActive = true;
    WrestlerToManage = nullptr;
}

// ---- Picks

// Why a locked tile cannot be taken, if the player can know it.
void RosterInventoryController::ExplainLock(const WrestlerItem& wrestler) const
{
    if (const char* reason = WhatKeepsHim(wrestler)) ToastController::ShowInformationalToast(Localized(reason));
    PlayErrorSound();
}

void RosterInventoryController::LeaveWithoutPick()
{
    PlayErrorSound();
    CloseScreen();
}

void RosterInventoryController::OnWrestlerSelected(Tile tile)
{
    const Ptr<WrestlerItem> wrestler = tile->Wrestler;
    if (!mSelectActive || !wrestler || !SubscriptionVerification(wrestler->Form)) return;
    const Ref<PVEPrepScreenController> preparation = Opener<PVEPrepScreenController>();
    if (!mWrestlerSelectOverride && !preparation) return LeaveWithoutPick();

    const int slot = preparation ? preparation->SelectedSlot - 1 : 0;
    if (tile->IsLocked() || (!mWrestlerSelectOverride && !MayFightInSlot(*wrestler, slot, preparation->isFactionFeud)))
        return ExplainLock(*wrestler);
    if (!mWrestlerSelectOverride && wrestler->ShouldWarningSSInFBLineUp())
        return RaiseWarningPopup(tile, Bind(this, [tile](RosterInventoryController& self) { self.OnWrestlerSelected(tile); }));

    PlaySound(selectWrestlerSound);
    mSelectActive = false;
    if (mWrestlerSelectOverride) {
        const OnWrestlerSelect choose = std::exchange(mWrestlerSelectOverride, nullptr);
        const Ref<RosterInventoryController> self = this;
        choose(wrestler);
        if (self) CloseScreen();
        return;
    }
    preparation->ForgetPreviousWrestlers();
    Owned().SetCurrentWrestler(wrestler, slot, /*skipJQVSVerification=*/true);
    preparation->DisplayWrestlerSlots(wrestler, slot, /*isOpponent=*/false, /*heal=*/true);
    preparation->SetTalentScore(preparation->GetWrestlerListForPrep());
    preparation->UpdateStartButtonStatus();
    preparation->UpdateRPSFX();
    if (const Ref<LinkBonusController> links = LinkBonusController::Instance()) {
        const auto first = [](Superstars team, int count) {
            if (count > 0 && count < team.Count()) team.resize(size_t(count));
            return team;
        };
        links->UpdateLinkBonuses(first(State().PlayerWrestlers, mPlayerWrestlerCount), first(State().OpponentWrestlers, mOppWrestlerCount));
    }
    CloseScreen();
}

bool RosterInventoryController::MayFightInSlot(const WrestlerItem& wrestler, int slot, bool isFeud) const
{
    if (wrestler.InFightCard && mMode != MenuMode::FightCard) return false;
    if (wrestler.ShouldLockSSInFBLineUp() && !isInFactionBossLineUpSetUp) return false;
    const Ptr<QuestData>& quest = State().CurrentActiveQuest;
    const List<std::string> requirements = quest && !isFeud ? quest->QuestRequirements() : List<std::string>();
    return slot < 0 || slot >= requirements.Count() ||
           wrestler.CanHeFightThisMatch(requirements[size_t(slot)], GenderType::Universal, /*exact=*/false);
}

void RosterInventoryController::OnOffenseWrestlerSelected(Tile tile)
{
    const Ptr<WrestlerItem> wrestler = tile->Wrestler;
    if (!mSelectActive || !wrestler || !SubscriptionVerification(wrestler->Form)) return;
    const Ref<PVPOffensiveSSController> team = Opener<PVPOffensiveSSController>();
    if (!team) return LeaveWithoutPick();
    if (tile->IsLocked()) return ExplainLock(*wrestler);
    if (wrestler->ShouldWarningSSInFBLineUp())
        return RaiseWarningPopup(tile, Bind(this, [tile](RosterInventoryController& self) { self.OnOffenseWrestlerSelected(tile); }));

    mSelectActive = false;
    const size_t slot = size_t(std::max(team->SelectedSlot - 1, 0));
    const auto place = [&](Superstars& lineup) {
        if (lineup.size() <= slot) lineup.resize(slot + 1);
        lineup[slot] = wrestler;
    };
    place(State().PlayerWrestlers);
    const Ref<PVPHubController> hub = PVPHubController::Instance();
    if (const Ptr<LKTournamentPlayerData> record = hub ? hub->CurrentTournamentPlayerData : nullptr) {
        place(record->offensiveSS);
        PlayerInfoScript::Instance()->SaveOffensiveSSData(record->tourneyID, record->offensiveSS);
    }
    team->Populate(WrestlerSlotMode::OffensiveSS, /*showsChoice=*/false);
    team->UpdateRPSFX();
    CloseScreen();
}

template <class T>
void RosterInventoryController::PickForDefence(const Tile& tile)
{
    if (!mSelectActive || !tile->Wrestler || !SubscriptionVerification(tile->Wrestler->Form)) return;
    const Ref<T> team = Opener<T>();
    if (!team) return LeaveWithoutPick();
    if (tile->IsLocked()) return ExplainLock(*tile->Wrestler);
    mSelectActive = false;
    team->SetSelectedDefensiveSS(tile->Wrestler);
    CloseScreen();
}
void RosterInventoryController::OnDefenseWrestlerSelected(Tile tile) { PickForDefence<PVPOffensiveSSController>(tile); }
void RosterInventoryController::OnInvasionDefenseWrestlerSelected(Tile tile) { PickForDefence<InvasionMapSetDefensiveTeam_r28>(tile); }

// Somebody who waits for the faction's boss fights elsewhere only when the player says so.
void RosterInventoryController::RaiseWarningPopup(Tile tile, Callback<> retry)
{
    const auto use = [wrestler = tile->Wrestler, retry = std::move(retry)] {
        if (const Ref<FBLineupManager_R53> lineup = FBLineupManager_R53::Instance()) lineup->RemoveSSFromLineup(wrestler);
        retry();
    };
    const auto config = New<WarningPopupConfig>();
    config->title = Localized("!!R55_USE_SS_IN_LINEUP_HEADER");
    config->desc = Localized("!!R55_USE_SS_IN_LINEUP_DESC");
    config->buttonRightConfig = New<WarningPopupButtonConfig>(WarningPopupButtonConfig{.text = Localized("!!R55_USE_SS_BUTTON"),
        .spriteAlternative = WarningPopup_R53::ButtonSpriteType::Green,
        .audioClipAlternative = WarningPopup_R53::AudioClipType::OK_Repopulate,
        .callback = use});
    config->buttonLeftConfig = New<WarningPopupButtonConfig>(
        WarningPopupButtonConfig{.text = Localized("!!BUTTON_CANCEL"), .spriteAlternative = WarningPopup_R53::ButtonSpriteType::Red});
    UIManager::Instance()->QueuePush("warning_popup_r53", New<ScreenInfo>(ScreenInfo{{"config", config}}));
}

// ---- The line-up above the list

int RosterInventoryController::GetFocusedSlot() const
{
    switch (mMode) {
    case MenuMode::PVP_DefenseSelect:
    case MenuMode::PVP_OffenseSelect:
        if (const Ref<PVPOffensiveSSController> team = Opener<PVPOffensiveSSController>()) return team->SelectedSlot - 1;
        break;
    case MenuMode::Invasion_DefenseSelect:
        if (const Ref<InvasionMapSetDefensiveTeam_r28> team = Opener<InvasionMapSetDefensiveTeam_r28>()) return team->SelectedSlot - 1;
        break;
    case MenuMode::WrestlerSelect:
    case MenuMode::FightCard:
    case MenuMode::FactionFeud:
        if (const Ref<PVEPrepScreenController> preparation = Opener<PVEPrepScreenController>()) return preparation->SelectedSlot - 1;
        break;
    default: break;
    }
    return 0;
}

void RosterInventoryController::SetFocusedSlot(int slot)
{
    const auto take = [&](auto& opener) {
        opener.SelectedSlot = slot + 1;
        mExcludeSS = opener.GetCurrentExcludedSS();
        mCurrentID = opener.GetCurrentSSID();
        mRequiredSSGroupIDs = opener.GetCurrentRequirement();
    };
    if (mMode == MenuMode::PVP_DefenseSelect || mMode == MenuMode::PVP_OffenseSelect) {
        if (const Ref<PVPOffensiveSSController> team = Opener<PVPOffensiveSSController>()) take(*team);
    } else if (const Ref<PVEPrepScreenController> preparation = Opener<PVEPrepScreenController>()) {
        take(*preparation);
    }
    TakeRequirement();
}

void RosterInventoryController::RefreshPreMatchTile()
{
    // A grouping that this mode doesn't offer would have no way back.
    const bool isInventory = mMode == MenuMode::Inventory;
    if (isInventory ? mTabMode == TabMode::LT_Boost || mTabMode == TabMode::SS_Link : mTabMode == TabMode::Mentor)
        mTabMode = TabMode::Regular;

    switch (mMode) {
    case MenuMode::WrestlerSelect: bPreMatch = !Opener<FightClubController>() && !isInFactionBossLineUpSetUp; break;
    case MenuMode::PVP_DefenseSelect:
    case MenuMode::PVP_OffenseSelect:
    case MenuMode::FightCard: bPreMatch = true; break;
    default: bPreMatch = false;
    }
    Switch(preMatchRoot, bPreMatch);
    for (const Ref<SceneObject>& part : HiddenObjsInDefenseSet) Switch(part, mMode != MenuMode::PVP_DefenseSelect);
    if (!bPreMatch) return;
    UpdatePreMatchWrestlerList();
    RefreshPlayersSSPortrait();
    RefreshOpponentsSSPortrait();
}

void RosterInventoryController::UpdatePreMatchWrestlerList()
{
    const Ref<PVPOffensiveSSController> versus = State().IsPVP ? Opener<PVPOffensiveSSController>() : nullptr;
    bool canSwap = false, canSwitchGender = false;
    if (versus) {
        PlayerSSs = versus->GetWrestlers();
        EnemySSs = versus->GetPVPOpponentWrestlers();
        canSwap = !HasFixedGenders();
    } else if (!State().IsPVP) {
        PlayerSSs = State().PlayerWrestlers;
        EnemySSs = State().OpponentWrestlers;
        const Ptr<QuestData>& quest = State().CurrentActiveQuest;
        canSwitchGender = quest && quest->MatchType() == SpecialMatchType::Single && quest->isUniversalNode();
        const List<std::string> needs = quest ? quest->QuestRequirements() : List<std::string>();
        canSwap = mPlayerWrestlerCount > 1 && Opener<PVEPrepScreenController>() && !HasFixedGenders() &&
                  (needs.empty() || (needs.size() == 2 && needs[0] == needs[1]));
    }
    for (Superstars* team : {&PlayerSSs, &EnemySSs})
        team->resize(std::max(team->size(), size_t(std::max(mPlayerSSCount, mOpponentSSCount))));
    Switch(swapButton, canSwap);
    Switch(switchGenderButton, canSwitchGender);
    if (mFocusedSlotInPreMatch >= 0 && mFocusedSlotInPreMatch < PlayerSSs.Count()) PlayerSSs[size_t(mFocusedSlotInPreMatch)] = nullptr;
}

// Whether each slot takes another gender, so that nobody can change places.
bool RosterInventoryController::HasFixedGenders() const
{
    if (State().IsPVP) {
        const Ref<PVPHubController> hub = PVPHubController::Instance();
        const Ptr<VersusTourneyItemData> tournament = hub ? hub->CurrentTournament : nullptr;
        return tournament &&
               (tournament->GenderRequirement == GenderRequire::MaleFemale || tournament->GenderRequirement == GenderRequire::FemaleMale);
    }
    const QuestData::Loadouts foes =
        bTagTeamMatch && State().CurrentActiveQuest ? State().CurrentActiveQuest->SetLoadouts() : QuestData::Loadouts();
    return foes.size() > 1 && foes[0] && foes[1] && foes[0]->WrestlerGender() != foes[1]->WrestlerGender();
}

// Fills the portraits of one side and answers their talent.
int RosterInventoryController::FillSide(
    List<Tile>& tiles, const List<Ref<SceneObject>>& parents, const Superstars& team, int count, WrestlerTileMode mode)
{
    tiles.resize(parents.size());
    int talent = 0;
    for (size_t slot = 0; slot < parents.size(); ++slot) {
        const bool isUsed = int(slot) < count;
        Switch(parents[slot], isUsed);
        if (!isUsed) continue;
        Tile& tile = tiles[slot];
        if (!tile) {
            tile = Instantiate(wrestlerTilePrefab, parents[slot])->GetComponent<WrestlerTileScript>();
            RectTransform& place = tile->GetObject().GetRectTransform();
            const float scale = parents[slot]->GetRectTransform().GetSize().x / place.GetSize().x;
            place.SetLocalScale({scale, scale, 1});
        }
        const Ptr<WrestlerItem> wrestler = slot < team.size() ? team[slot] : nullptr;
        tile->TileMode = mode;
        tile->Populate(wrestler, int(slot));
        tile->SetButtonInteractability(false);
        if (bTagTeamMatch) tile->SetActiveWrestlerStatus(false);
        if (wrestler) talent += wrestler->Talent();
    }
    return talent;
}

void RosterInventoryController::RefreshPlayersSSPortrait()
{
    const int talent = FillSide(PlayerSSTiles, playerTileParents, PlayerSSs, mPlayerSSCount, WrestlerTileMode::PreMatchSelect);
    const bool canChange = !HasFixedGenders();
    for (int slot = 0; slot < std::min(mPlayerSSCount, PlayerSSTiles.Count()); ++slot) {
        const Tile& tile = PlayerSSTiles[size_t(slot)];
        const bool isFocused = slot == mFocusedSlotInPreMatch;
        tile->SetHighlight(isFocused);
        if (bTagTeamMatch) tile->SetDarkenedFilter(!isFocused);
        tile->SetButtonInteractability(!isFocused && canChange);
        tile->OnClickCallback = canChange ? Callback<Tile>(Bind(this, &ThisClass::OnClickSlotPortrait)) : nullptr;
    }
    Write(playerTalentText, ZQXLocalization::GetFormattedNumber(talent));
}

void RosterInventoryController::RefreshOpponentsSSPortrait()
{
    const int talent = FillSide(EnemySSTiles, opponentTileParents, EnemySSs, mOpponentSSCount, WrestlerTileMode::PreMatchSelectOpponent);
    Write(opponentTalentText, Grouped(talent));
}

// ---- Changing the slot, and the superstars' places: the portraits go, change and come again, then the list does

void RosterInventoryController::ChangeLineUp(Callback<> change)
{
    if (std::exchange(mSwapInProgress, true)) return;
    const auto play = [](const Ref<UITweenController>& tween, const Completion<>& done) {
        if (tween) tween->PlayWithCallback(done);
        else done();
    };
    play(swapTweenPt1, Bind(this, [change = std::move(change), play](RosterInventoryController& self) {
        change();
        self.UpdatePreMatchWrestlerList();
        self.RefreshPlayersSSPortrait();
        play(self.swapTweenPt2, Bind(&self, &ThisClass::SortRefreshRoster));
    }));
}

void RosterInventoryController::OnClickSlotPortrait(Tile)
{
    ChangeLineUp(Bind(this, [](RosterInventoryController& self) {
        if (self.mFocusedSlotInPreMatch == 0 || self.mFocusedSlotInPreMatch == 1)
            self.mFocusedSlotInPreMatch = 1 - self.mFocusedSlotInPreMatch;
        self.SetFocusedSlot(self.mFocusedSlotInPreMatch);
    }));
}

void RosterInventoryController::OnClickSwap()
{
    ChangeLineUp(Bind(this, [](RosterInventoryController& self) {
        self.SwapSSOrder();
        self.SetFocusedSlot(self.mFocusedSlotInPreMatch);
    }));
}

void RosterInventoryController::SwapSSOrder()
{
    if (mMode == MenuMode::PVP_DefenseSelect || mMode == MenuMode::PVP_OffenseSelect) {
        const Ref<PVPOffensiveSSController> team = Opener<PVPOffensiveSSController>();
        if (team && team->CanSwapSSOrder()) team->SwapSSOrder();
    } else if (const Ref<PVEPrepScreenController> preparation = Opener<PVEPrepScreenController>()) {
        preparation->SwapSSOrder();
    }
}

void RosterInventoryController::UpdateTeamMemberPortrait()
{
    for (const Tile& tile : ShownTiles()) {
        const Ptr<WrestlerItem> wrestler = tile->Wrestler;
        if (!wrestler) continue;
        const bool isPartner = mExcludeSS && mExcludeSS->Form->GroupID() == wrestler->Form->GroupID();
        if (isPartner || wrestler->Form->ID == mCurrentID) PopulateWrestlerTileR15(tile, wrestler);
    }
}

// After the player has switched the gender of the foes.
void RosterInventoryController::UpdateSSRequirement()
{
    const Ptr<QuestData>& quest = State().CurrentActiveQuest;
    const List<std::string> requirements = quest ? quest->QuestRequirements() : List<std::string>();
    const int slot = mPvEPrepSlotSS - 1;
    mRequiredSSGroupIDs.clear();
    mSSStableRequirements.clear();
    mSSRequiredTrainerCount = 0;
    if (slot >= 0 && slot < requirements.Count()) mRequiredSSGroupIDs = {requirements[size_t(slot)]};
    if (const Ref<PVEPrepScreenController> preparation = Opener<PVEPrepScreenController>())
        mExcludeSS = PVEPrepScreenController::GetWrestlerGroupToExclude(preparation->GetWrestlerListForPrep(), mPvEPrepSlotSS);
    TakeRequirement();
}

// ---- Groupings

void RosterInventoryController::UpdatePreMatchButtons()
{
    const bool isInventory = mMode == MenuMode::Inventory, hasPairs = !isInventory && mMode != MenuMode::FactionFeud;
    const bool hasMentors = isInventory && !UnlockMentorManager::IsFirstTimeUnlockMentor() && TrainerDataManager::IsDeployedMentorData();
    const bool isOffered[] = {true, !isInventory, hasPairs, hasMentors}; // by TabMode
    for (size_t mode = 0; mode < groupButtons.size() && mode < std::size(isOffered); ++mode) {
        const GroupButton& group = groupButtons[mode];
        Switch(group.button, isOffered[mode]);
        Switch(group.mark, GetTabMode() == TabMode(mode));
        const bool isUseless = TabMode(mode) == TabMode::SS_Link && mPlayerSSCount < 2; // links need a partner
        if (group.look) group.look->SetAlpha(isUseless ? 0.5f : 1);
    }
    Switch(groupBar, currentTab == TabType::Superstar && (!isInventory || hasMentors));
    if (!groupButtons.empty())
        Write(groupButtons[0].label, Localized(mCheckRequirement ? "!!ROSTER_SEC_REQUIRED_CAP" : "!!ROSTER_SEC_AVAILABLE_CAP"));
}

void RosterInventoryController::ShowMessageToast(const std::string& text)
{
    constexpr float kSeconds = 0.5f, kAboveFinger = 50;
    PlayErrorSound();
    const Ref<SimplePopupController> popup = SimplePopupController::Instance();
    if (!popup) return;
    const Vector2 touch = Input::Touches().empty() ? Input::MousePosition() : Input::Touches()[0].position;
    popup->ShowNotice({touch.x, touch.y + kAboveFinger, 0}, text, kSeconds);
}

// ---- Talent, and the other buttons

void RosterInventoryController::UpdateTotalTalent()
{
    if (mMode != MenuMode::FactionMission)
        Write(totalTalentText, EngineUtils::FormatTruncateLargeNum(Owned().GetTotalTalentOfAllWrestlers()));
}

void RosterInventoryController::OnTapTotalTalent()
{
    if (!totalTalentText) return;
    const int talent = mMode == MenuMode::FactionMission ? TalentOf(mSelectedWrestlerList) : Owned().GetTotalTalentOfAllWrestlers();
    UIToolTipController::Instance()->Show(&totalTalentText->GetObject(), {.tailDirection = UIToolTipController::TailDirection::Auto},
        ZQXLocalization::FillTag("!!ROSTER_TOTAL_TALENT", "<val>", ZQXLocalization::GetFormattedNumber(talent)));
}

bool RosterInventoryController::CanShowFlagButton() const
{
    return PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::Perks) &&
           (mMode == MenuMode::Inventory || LKResourceData::IsBlockComplete("PerkR24"));
}

void RosterInventoryController::OnClickFlag()
{
    UIManager::Instance()->QueuePush("frontEnd_flag_slot_main", New<ScreenInfo>(ScreenInfo{{"Mode", MenuType::FlagSlotMain}}));
}
void RosterInventoryController::OnClickRPS() { UIManager::Instance()->QueuePush("all_rps_popup"); }
void RosterInventoryController::OnClickHealthPack() { InventoryModalsScript::ShowReward(New<RewardEntry>("HealthPack", 0)); }

void RosterInventoryController::OnMoveClicked()
{
    const Ptr<WrestlerItem> wrestler = Owned().GetCurrentWrestler();
    if (!wrestler || wrestler->InnateCards.empty()) return;
    const auto move = New<MoveTileCell>();
    move->wrestler = wrestler;
    move->ability = wrestler->InnateCards.front();
    UIManager::Instance()->QueuePush("frontEnd_roster_move_upgrade", New<ScreenInfo>(ScreenInfo{{"moveTile", move}}));
}
