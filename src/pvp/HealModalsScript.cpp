#include "pvp/HealModalsScript.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "factions/feud/FactionFeudManager.h"
#include "superstars/model/HealingManager.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

static const ScreenFacts s_facts(
    "frontEnd_heal_modals", {.barWhenLeft = TitleBarStays::UnlessHeadingHome, .barWhenItComes = TitleBarStays::UnlessHeadingHome});

DESCRIBE(HealModalsScript)
{
    TEMPLATE("Prefabs/frontEnd_heal_modals");
    FIELDS(titleText, bodyText)
    OPTIONAL_FIELDS(packCostText, cashCostText, packsOwnedText, cashOwnedText, packCost, cashCost)
    BUTTONS(OnClickHeal)
}

// The player's packs go to one after the other; whoever gets none has to be paid for.
HealModalsScript::Cost HealModalsScript::CostOf(const Team& team)
{
    Cost cost;
    const int owned = PlayerInfoScript::Resources().HealthPack();
    for (const Ptr<WrestlerItem>& superstar : team) {
        const int needed = superstar ? HealingManager::GetTotalNumHealthPacksRequiredForFullHP(*superstar) : 0;
        const int used = std::min(needed, std::max(owned - cost.packs, 0));
        if (used < needed) cost.cash += HealingManager::GetHCAmountRequiredForFullHP(*superstar, used);
        cost.packs += used;
    }
    return cost;
}

void HealModalsScript::HealFirst(const Team& team, bool isFightCard, Callback<> next)
{
    const Cost cost = CostOf(team);
    if (cost.IsFree()) return next();
    const auto info = New<ScreenInfo>(ScreenInfo{{"modalMode", cost.cash > 0 ? modalModes::healAndBuyConfirm : modalModes::healConfirm},
        {"packCost", cost.packs}, {"cashCost", cost.cash}, {"wrestlers", team}, {"callbackComplete", next}});
    if (isFightCard) info->Add("IsFightCard", std::string("true"));
    UIManager::Instance()->QueuePush("frontEnd_heal_modals", info);
}

Routine HealModalsScript::PushRoutine(Ptr<ScreenInfo> info)
{
    const auto mode = info->Get<modalModes>("modalMode");
    const int packs = info->TryGet<int>("packCost");
    const int64_t cash = info->TryGet<int64_t>("cashCost");
    m_team = info->TryGet<Team>("wrestlers");
    m_isFightCard = info->KeyExists("IsFightCard");
    mCallbackComplete = info->TryGet<Callback<>>("callbackComplete");

    const bool paysCash = mode == modalModes::healAndBuyConfirm, usesPacks = packs > 0;
    const char* title = !paysCash ? "!!R26_MODAL_HEAL" : usesPacks ? "!!R26_MODAL_BUY_AND_HEAL" : "!!R26_MODAL_BUY_ONLY_HEAL";
    Write(titleText, ZQXLocalization::Get(title));
    Write(bodyText, !paysCash   ? ZQXLocalization::Fill("!!R26_MODAL_HEAL_DESC", packs)
                    : usesPacks ? ZQXLocalization::Fill("!!R26_MODAL_BUY_AND_HEAL_DESC", packs, cash)
                                : ZQXLocalization::Fill("!!R26_MODAL_BUY_ONLY_HEAL_DESC", cash));
    Switch(packCost, usesPacks);
    Switch(cashCost, paysCash);
    Write(packCostText, Grouped(packs));
    Write(cashCostText, Grouped(cash));
    return UIScreen::PushRoutine(info);
}

void HealModalsScript::ManagedUpdate()
{
    const LKResourceData& owned = PlayerInfoScript::Resources();
    Write(packsOwnedText, ZQXLocalization::GetFormattedNumber(int64_t(owned.HealthPack())));
    Write(cashOwnedText, ZQXLocalization::GetFormattedNumber(owned.HardCurrency()));
}

void HealModalsScript::Heal(const Team& team, Callback<> healed)
{
    Team hurt;
    for (const Ptr<WrestlerItem>& superstar : team)
        if (superstar && HealingManager::GetTotalNumHealthPacksRequiredForFullHP(*superstar) > 0) hurt.Add(superstar);
    if (hurt.empty()) return healed();
    HealingManager::Instance()->HealWrestlerListWithHealthPacksAndHardCurrency(hurt, [healed](bool success, const Value&) {
        if (success) healed();
    });
}

void HealModalsScript::OnClickHeal()
{
    const Ref<FactionFeudManager>& feud = FactionFeudManager::Instance();
    if (!m_isFightCard && feud && feud->curState() == FactionFeudManager::Inactive) return CloseScreen(); // it has ended meanwhile
    Heal(m_team, Bind(this, &HealModalsScript::OnHealed));
}

void HealModalsScript::OnHealed()
{
    if (IsClosing()) return;
    closeScreenCallback = std::exchange(mCallbackComplete, nullptr);
    CloseScreen();
}
