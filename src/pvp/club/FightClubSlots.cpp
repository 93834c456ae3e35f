// FightClubController: who stands where.
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/QuestData.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Transform.h"
#include "events/contests/superstars/CSSTourDataBase_R48.h"
#include "pvp/cards/FightCardSlotTemplateData.h"
#include "pvp/club/FightClubController.h"
#include "pvp/club/FightClubModalsScript.h"
#include "pvp/club/FightClubWrestlerSlot_1_2_Script.h"
#include "pvp/LineUpFilling.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/HealingManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

void FightClubController::OnWrestlerClick(const Slot& slot)
{
    if (IsLocked() || !isWrestlerInteractive || m_isFilling) return;
    if (slot->wrestlerItem) Manage(slot);
    else SelectWrestler(slot);
}

void FightClubController::Manage(const Slot& slot)
{
    using Entry = SimplePopupController::NewButtonContext;
    const auto improve = [slot](FightClubController&) {
        const Ptr<WrestlerItem> superstar = slot ? slot->wrestlerItem : nullptr;
        if (!superstar) return;
        PlayerInfoScript::Resources().SetCurrentWrestler(superstar, 0, /*skipJQVSVerification=*/false);
        RosterSuperstarHubController::Open(superstar);
    };
    const auto replace = [slot](FightClubController& self) {
        if (slot) self.SelectWrestler(slot);
    };
    const auto remove = [slot](FightClubController& self) {
        if (slot) self.OnWrestlerSelected(slot, nullptr);
    };
    SimplePopupController::Instance()->ShowNewContext(
        slot->GetTransform().GetPosition(), {{ZQXLocalization::Get("!!BUTTON_MANAGE"), Bind(this, improve), Entry::ButtonColor::Green},
                                                {ZQXLocalization::Get("!!BUTTON_REPLACE"), Bind(this, replace), Entry::ButtonColor::Orange},
                                                {ZQXLocalization::Get("!!CARD_SEND_AWAY"), Bind(this, remove), Entry::ButtonColor::Grey}});
}

// In the roster; or, when the player has nobody who fits, where to get one.
void FightClubController::SelectWrestler(const Slot& slot)
{
    if (!UIManager::Instance()->IsIdle()) return;
    const auto fits = [&](const Ptr<WrestlerItem>& one) { return lineup.Fits(slot->index, one); };
    if (slot->hasRequirements() && !QuestData::GetWrestlerListForEnterQuest().Any(fits)) {
        const char* popup = currentFightCard ? "frontEnd_fight_card_modals" : "frontEnd_factionfeud_modals";
        return UIManager::Instance()->QueuePush(popup,
            New<ScreenInfo>(
                ScreenInfo{{"modalMode", FightClubModalsScript::modalModes::lootConfirm}, {"reqString", slot->DescribeRequirement()}}));
    }
    const auto info = New<ScreenInfo>(ScreenInfo{{"Mode", std::string("WrestlerSelect")}});
    if (const FightCardSlotRequirement* needs = slot->mReqData) {
        if (!needs->SuperStarID.empty()) info->Add("RequiredSS", needs->SuperStarID);
        else if (!needs->EraGroupIDs.empty()) info->Add("RequiredSSMulti", needs->EraGroupIDs);
        info->Add(RosterInventoryController::infoGenderRequire, needs->Gender);
    }
    if (slot->wrestlerItem) info->Add("Current", std::string(slot->wrestlerItem->Form->ID));
    List<std::string> present = lineup.GetIds();
    present.RemoveIf([](const std::string& id) { return id.empty(); });
    info->Add(RosterInventoryController::infoSelectedWrestlerIds, present);
    info->Add(RosterInventoryController::infoOnWrestlerSelectOverride,
        RosterInventoryController::OnWrestlerSelect(
            Bind(this, [slot](FightClubController& self, const Ptr<WrestlerItem>& chosen) { self.OnWrestlerSelected(slot, chosen); })));
    UIManager::Instance()->QueuePush("frontEnd_roster_default", info);
}

void FightClubController::OnWrestlerSelected(const Slot& slot, const Ptr<WrestlerItem>& chosen)
{
    if (!slot || IsLocked()) return;
    const bool isHurt = chosen && (chosen->IsInjured() || chosen->GetTimeUntilFullHealth() > 0);
    if (currentFightCard && isHurt) StartRoutine(AskToHeal(slot, chosen));
    else PlaceWrestler(slot, chosen);
}

// Nobody recovers in a card, so everybody enters it in good health.
Routine FightClubController::AskToHeal(Slot slot, Ptr<WrestlerItem> superstar)
{
    co_await NextFrame();
    co_await Until([this] { return UIManager::Instance()->IsIdle() && UIManager::Instance()->TopScreen().get() == this; });
    if (!slot) co_return;
    using enum FightClubModalsScript::modalModes;
    const bool mustBuy = HealingManager::GetNumHealthPacksNeedingToBePurchasedForFullHP(*superstar) != 0;
    const int packs =
        mustBuy ? PlayerInfoScript::Resources().HealthPack() : HealingManager::GetTotalNumHealthPacksRequiredForFullHP(*superstar);
    const int64_t cash = mustBuy ? HealingManager::GetHCAmountRequiredForFullHP(*superstar) : 0;
    UIManager::Instance()->QueuePush(
        "frontEnd_fight_card_modals", New<ScreenInfo>(ScreenInfo{{"modalMode", mustBuy ? healAndBuyConfirm : healConfirm},
                                          {"packCost", packs}, {"cashCost", cash}, {"currentSlot", slot}, {"currentWrestler", superstar}}));
}

void FightClubController::PlaceWrestler(const Slot& slot, const Ptr<WrestlerItem>& superstar)
{
    if (!slot || IsLocked() || !lineup.Put(slot->index, superstar)) return;
    isAutofill = false;
    changesMade = lineup.GetFilledCount() > 0;
    ShowLineUp();
    ShowContestBonus();
    if (superstar) StartRoutine(FireSlotFX(slot));
}

// He is cheered once the roster has made way.
Routine FightClubController::FireSlotFX(Slot slot)
{
    constexpr float kUntilSeen = 0.5f;
    if (UIManager::Instance()->TopScreen().get() != this) co_await Seconds(kUntilSeen);
    if (slot) slot->FireSlotFX();
}

// ---- The best team, at one tap

void FightClubController::OnClickAutofill()
{
    if (IsLocked() || !isWrestlerInteractive || !UIManager::Instance()->IsIdle() || std::exchange(m_isFilling, true)) return;
    const LineUpFilling plan = LineUpFilling::Plan(lineup, PlayerInfoScript::Resources().Wrestlers, cssTourData);
    StartRoutine(Fill(plan.team, plan.leavesInjuredOut));
}

// One after the other, so that the player can see who comes.
Routine FightClubController::Fill(Team team, bool leavesInjuredOut)
{
    constexpr float kBetween = 0.15f;
    const InputLock::Hold lock;
    lineup.Set({});
    ShowLineUp();
    for (size_t place = 0; place < team.size(); ++place) {
        if (!team[place]) continue;
        lineup.superstars[place] = team[place];
        ShowLineUp();
        m_slots[place]->FireSlotFX();
        co_await Seconds(kBetween);
    }
    m_isFilling = false;
    isAutofill = changesMade = lineup.GetFilledCount() > 0;
    ShowContestBonus();
    if (changesMade) co_return;
    const char* popup = currentFightCard ? "frontEnd_fight_card_modals" : "frontEnd_factionfeud_modals";
    UIManager::Instance()->QueuePush(popup, New<ScreenInfo>(ScreenInfo{{"modalMode", FightClubModalsScript::modalModes::autoFillFailed},
                                                {currentFightCard ? "isAutofillHeal" : "isAutoFillFeal", leavesInjuredOut}}));
}
