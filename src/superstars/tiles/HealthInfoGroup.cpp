#include "superstars/tiles/HealthInfoGroup.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BoostController.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/TemplateParts.h"

using enum HealthInfoState;

DESCRIBE(HealthInfoGroup)
{
    FIELDS(healthRootObject)
    OPTIONAL_FIELDS(
        healthLabel, healthBar, isOpponent, toggleButtonGroup, healButtonRoot, costLabel, buttonLabel, descriptionLabel, healButton)
    BUTTONS(OnClickHeal, OnClickToggleHealButton)
}

void HealthInfoGroup::Populate(const Ptr<WrestlerItem>& superstar, const Ref<PVEPrepScreenWrestlerSlot>& slot)
{
    wrestler = superstar;
    mParentSlotScript = slot;
    m_filling.Stop();
    m_filling = nullptr;
    Refresh();
}

// Foes of the campaign are stronger or weaker than their row.
static float FactorOf(const WrestlerItem& foe)
{
    float factor = 1;
    const Ptr<QuestData>& quest = PlayerInfoScript::State().CurrentActiveQuest;
    if (!quest || foe.InFactionFeud) return factor;
    for (const Ptr<QuestLoadoutData>& loadout : quest->SetLoadouts())
        if (loadout && loadout->WrestlerID().find(foe.Form->GroupID()) != std::string::npos) factor = loadout->AIStatsFactors()[0];
    return factor;
}

HealthInfoGroup::Health HealthInfoGroup::Read() const
{
    Health health;
    if (isOpponent) {
        BoostController& boosts = *BoostController::Instance();
        const float factor = FactorOf(*wrestler);
        health.current = int(float(boosts.GetWrestlerHealthBoost(*wrestler, /*max=*/false, true, false)) * factor);
        health.full = int(float(boosts.GetWrestlerHealthBoost(*wrestler, /*max=*/true, true, false)) * factor);
    } else {
        BoostController::GetWrestlerHealthWithTrainerBuffR15(*wrestler, health.current, health.full, /*viewOnly=*/false);
    }
    return health;
}

void HealthInfoGroup::Refresh()
{
    if (m_filling) return;
    const Health health = wrestler ? Read() : Health();
    const bool isHurt = wrestler && health.current < health.full;
    if (isHurt && !healthRootObject->IsActiveItself()) SetState(SINGLE_HEAL);
    Switch(healthRootObject, isHurt);
    if (!isHurt) return;

    const bool isInjured = health.current <= 0 && !isOpponent && !wrestler->InFightCard;
    Write(healthLabel, isInjured ? ZQXLocalization::Get("!!INJURED_LABEL") + "! " +
                                       PlayerInfoScript::BuildTimerString(wrestler->GetTimeUntilRecoveryFromInjury())
                                 : Format("{0} / {1}", health.current, health.full));
    if (healthBar) healthBar->SetFillAmount(float(std::max(health.current, 0)) / float(std::max(health.full, 1)));
    if (isOpponent) return;
    if (isInjured && m_CurrState != INJURED) SetState(INJURED);
    else if (!isInjured && m_CurrState == INJURED) SetState(SINGLE_HEAL);
    else if (m_CurrState == MAX_HEAL && PlayerInfoScript::Resources().HealthPack() <= 1) SetState(SINGLE_HEAL);
    WriteTexts();
    Switch(healButtonRoot, !wrestler->InFightCard && !wrestler->InFactionFeud);
}

void HealthInfoGroup::SetHealActive(bool active)
{
    for (int i = 0; i < healthRootObject->ChildCount(); ++i) healthRootObject->GetChild(i).SetActive(active);
}

void HealthInfoGroup::SetState(HealthInfoState state)
{
    m_CurrState = state;
    Write(buttonLabel, ZQXLocalization::Get(state == INJURED ? "!!HEAL" : "!!BUTTON_USE"));
    if (healButton && wrestler) healButton->SetInteractable(!wrestler->InFightCard && !wrestler->InFactionFeud);
}

int HealthInfoGroup::GetMaxHealHealthPackCount(bool& isFullHeal) const
{
    const MiscParams& params = MiscParams::Instance();
    const int now = wrestler->GetCurrentHP(), missing = wrestler->HP() - now;
    isFullHeal = true;
    if (missing <= 0) return 0;
    const float heals = std::max(PlayerInfoScript::Player().healthRatio() * float(params.HealthPackHealAmount), 1.0f);
    const int needed = int(std::ceil(float(missing + (now <= 0)) / heals)) + (now <= 0 ? params.HealthPackRemoveInjuryCost : 0);
    const int owned = PlayerInfoScript::Resources().HealthPack();
    isFullHeal = owned >= needed;
    return std::min(owned, needed);
}

void HealthInfoGroup::WriteTexts()
{
    const int owned = PlayerInfoScript::Resources().HealthPack();
    const float ratio = PlayerInfoScript::Player().healthRatio();
    bool isFull = false;
    const int most = GetMaxHealHealthPackCount(isFull), used = m_CurrState == MAX_HEAL ? most : 1;
    Write(costLabel, Format("<color={0}>{1}</color>/{2}", owned < used ? "red" : "lime", used, owned));
    Write(descriptionLabel, m_CurrState == INJURED
                                ? ZQXLocalization::Get("!!HEAL")
                                : Format("<color={0}>+{1} {2}</color>", ratio > 1 ? "lime" : "white",
                                      used * MiscParams::Instance().GetHealthPackageValueByRatio(ratio), ZQXLocalization::Get("!!HP")));
    Switch(toggleButtonGroup, m_CurrState != INJURED && most > 1);
}

void HealthInfoGroup::OnClickToggleHealButton()
{
    if (m_CurrState == INJURED) return;
    SetState(m_CurrState == SINGLE_HEAL ? MAX_HEAL : SINGLE_HEAL);
    WriteTexts();
}

void HealthInfoGroup::OnClickHeal()
{
    if (!wrestler || m_filling || wrestler->GetTimeUntilFullHealth() <= 0) return;
    if (PlayerInfoScript::Resources().HealthPack() < 1)
        return SimplePopupController::Instance()->ShowMessage(
            ZQXLocalization::Get("!!R26_MODAL_BUY_ONLY_HEAL"), ZQXLocalization::Get("!!PREP_NO_HEALTH_PACKS"));
    const std::string id(wrestler->Form->ID);
    const auto done = Bind(this, &HealthInfoGroup::OnHealed);
    const Ptr<TFServerOp> request = m_CurrState == MAX_HEAL ? Multiplayer::HealWrestlerMax(id, done) : Multiplayer::HealWrestler(id, done);
    Multiplayer::ExecuteWithBlocking(ICMPMessageType::HEAL_WRESTLER, request);
}

void HealthInfoGroup::OnHealed(bool success, const Value&)
{
    if (!success || !wrestler) return;
    onSuccesfullyHeathWrestler();
    if (healthBar) m_filling = StartRoutine(Fill(float(wrestler->GetCurrentHP()) / float(std::max(wrestler->HP(), 1))));
}

Routine HealthInfoGroup::Fill(float target)
{
    constexpr double kSeconds = 1;
    const float start = healthBar->GetFillAmount();
    for (double t = 0; t < kSeconds; co_await NextFrame()) {
        t += Clock::GameDelta();
        healthBar->SetFillAmount(Lerp(start, target, float(t / kSeconds)));
    }
    m_filling = nullptr;
    Refresh();
}
