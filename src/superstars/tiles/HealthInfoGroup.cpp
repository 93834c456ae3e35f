#include "superstars/tiles/HealthInfoGroup.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "battle/rules/BoostController.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/members/AllianceManager.h"
#include "net/Multiplayer.h"
#include "net/RequestBuilder.h"
#include "social/FactionChatChannel.h"
#include "store/purchase/StoreData.h"
#include "store/screen/StoreConfirmModals.h"
#include "store/vip/ScheduleRuleManager_r25.h"
#include "superstars/model/HealingManager.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/PlaySound.h"
#include "ui/popups/ReadingPause.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

using enum HealthInfoState;

DESCRIBE(HealthInfoGroup)
{
    FIELDS(healthRootObject)
    OPTIONAL_FIELDS(healthLabel, healthBar, isOpponent, toggleButtonGroup, btnSwitch, healButtonRoot, costLabelGroup, healthpackIcon,
        factionIcon, costLabel, buttonLabel, descriptionLabel, healButton, healVFXRoot, healVFXPrefab)
    BUTTONS(OnClickHeal, OnClickToggleHealButton)
}

void HealthInfoGroup::Populate(const Ptr<WrestlerItem>& superstar)
{
    wrestler = superstar;
    StopAnimating();
    Refresh();
    Switch(btnSwitch, PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::FactionChat));
}

// ---- What is there

// Where line-ups are made, the boosts of the coming match count.
static bool IsBeforeMatch() { return UIManager::HasInstance() && As<PVEPrepScreenController>(UIManager::Instance()->TopScreen()); }

HealthInfoGroup::Health HealthInfoGroup::Read() const
{
    Health health;
    if (isOpponent || IsBeforeMatch()) {
        BoostController& boosts = *BoostController::Instance();
        const float factor = isOpponent && !wrestler->InFactionFeud
                                 ? QuestLoadoutData::FactorOf(*wrestler, PlayerInfoScript::State().CurrentActiveQuest, WrestlerStat::HP)
                                 : 1;
        health.current =
            ToInt(float(boosts.GetWrestlerHealthBoost(*wrestler, /*max=*/false, isOpponent, /*useFunction=*/!isOpponent)) * factor);
        health.full = ToInt(float(boosts.GetWrestlerHealthBoost(*wrestler, /*max=*/true, isOpponent, /*useFunction=*/false)) * factor);
    } else {
        BoostController::GetWrestlerHealthWithTrainerBuffR15(*wrestler, health.current, health.full, /*viewOnly=*/false);
    }
    return health;
}

bool HealthInfoGroup::IsLocked() const
{
    const Ref<FactionFeudManager> feud = FactionFeudManager::HasInstance() ? FactionFeudManager::Instance() : nullptr;
    return wrestler->InFightCard || (wrestler->InFactionFeud && (!feud || feud->ShouldLockWrestlers()));
}

void HealthInfoGroup::Refresh()
{
    if (!wrestler) return Switch(healthRootObject, false);
    if (m_animating) return;
    const Health health = Read();
    const bool isHurt = health.current < health.full;
    if (isHurt && !healthRootObject->IsActiveItself()) SetState(SINGLE_HEAL);
    Switch(healthRootObject, isHurt);
    if (!isHurt) return;

    const bool isDown = health.current <= 0;
    if (!isDown || isOpponent || wrestler->InFightCard)
        Write(healthLabel, Format("{0} / {1}", Grouped(std::max(health.current, 0)), Grouped(health.full)));
    else if (IsLocked()) Write(healthLabel, ZQXLocalization::Get("!!FC_INJURED_LABEL"));
    else
        Write(healthLabel, Format("{0}! {1}", ZQXLocalization::Get("!!INJURED_LABEL"),
                               PlayerInfoScript::BuildTimerString(wrestler->GetTimeUntilRecoveryFromInjury())));
    if (healthBar) healthBar->SetFillAmount(float(std::max(health.current, 0)) / float(std::max(health.full, 1)));
    if (isOpponent) return;

    const bool waitsForHelp = m_CurrState == INJURED || m_CurrState == REQUEST_HELP;
    if (GetObject().IsActive()) {
        if (isDown && !waitsForHelp) m_animating = StartRoutine(AnimateHealToggle(INJURED));
        else if ((!isDown && waitsForHelp) || (m_CurrState == MAX_HEAL && PlayerInfoScript::Resources().HealthPack() <= 1))
            m_animating = StartRoutine(AnimateHealToggle(SINGLE_HEAL));
    }
    WriteTexts();
    Switch(healButtonRoot, !IsLocked());
    Switch(descriptionLabel, !IsLocked()); // it tells what a pack would heal
}

void HealthInfoGroup::SetHealActive(bool active)
{
    for (int i = 0; i < healthRootObject->ChildCount(); ++i) healthRootObject->GetChild(i).SetActive(active);
}

int HealthInfoGroup::GetMaxHealHealthPackCount(bool& isFullHeal) const
{
    const int needed = HealingManager::GetTotalNumHealthPacksRequiredForFullHP(*wrestler),
              owned = PlayerInfoScript::Resources().HealthPack();
    isFullHeal = owned >= needed;
    return std::min(owned, needed);
}

// ---- The ways of healing

void HealthInfoGroup::SetState(HealthInfoState state)
{
    m_CurrState = state;
    const bool asksFaction = state == REQUEST_HELP;
    Switch(costLabelGroup, !asksFaction);
    Switch(healthpackIcon, !asksFaction);
    Switch(factionIcon, asksFaction);
    if (healButton && wrestler) healButton->SetInteractable(!IsLocked());
    if (!asksFaction) return Write(buttonLabel, ZQXLocalization::Get("!!BUTTON_USE"));
    Write(descriptionLabel, ZQXLocalization::Get("!!ALLIANCE_HELP"));
    ShowRequest(FactionChatChannel::requestingHelp || FactionChatChannel::IsHelpRequested(std::string(wrestler->Form->ID)));
}

void HealthInfoGroup::ShowRequest(bool isSent)
{
    if (isSent && healButton) healButton->SetInteractable(false);
    Write(buttonLabel, ZQXLocalization::Get(isSent ? "!!ALLIANCE_REQUESTED_LABEL" : "!!FACTION_JOIN_REQUEST"));
}

void HealthInfoGroup::WriteTexts()
{
    Switch(toggleButtonGroup, true);
    if (m_CurrState == REQUEST_HELP) return;
    const int owned = PlayerInfoScript::Resources().HealthPack();
    const float ratio = PlayerInfoScript::Player().healthRatio();
    bool isFull = false;
    const int most = GetMaxHealHealthPackCount(isFull), used = m_CurrState == MAX_HEAL ? most : 1;
    Write(costLabel, Format("<color={0}>{1}</color>/{2}", owned < used ? "red" : "lime", used, owned));
    const std::string healed = Grouped(used * MiscParams::Instance().GetHealthPackageValueByRatio(ratio));
    Write(descriptionLabel,
        m_CurrState == INJURED ? ZQXLocalization::Get("!!HEAL")
                               : Format("<color={0}>+{1} {2}</color>", ratio > 1 ? "lime" : "white", healed, ZQXLocalization::Get("!!HP")));
    if (m_CurrState == SINGLE_HEAL) Switch(toggleButtonGroup, most > 1);
}

void HealthInfoGroup::OnClickToggleHealButton()
{
    static constexpr HealthInfoState kOther[] = {MAX_HEAL, SINGLE_HEAL, REQUEST_HELP, INJURED};
    if (wrestler && !m_animating) m_animating = StartRoutine(AnimateHealToggle(kOther[int(m_CurrState)]));
}

Routine HealthInfoGroup::AnimateHealToggle(HealthInfoState state)
{
    co_await NextFrame();
    SetState(state);
    WriteTexts();
    if (state == REQUEST_HELP && AllianceManager::HasInstance()) AllianceManager::Instance()->UpdateHealRequestData();
}
void HealthInfoGroup::StopAnimating() { std::exchange(m_animating, nullptr).Stop(); }

// ---- Healing

void HealthInfoGroup::OnClickHeal()
{
    if (!wrestler || m_animating) return;
    if (m_CurrState == REQUEST_HELP) return AskFaction();
    if (wrestler->IsInjured(); wrestler->GetTimeUntilFullHealth() <= 0) return;
    if (PlayerInfoScript::Resources().HealthPack() > 0) Heal();
    else BuyPack();
}

void HealthInfoGroup::AskFaction()
{
    if (!AllianceManager::IsInFaction()) return Tell("!!ALLIANCE_JOIN_PROMPT_TITLE", "!!ALLIANCE_JOIN_PROMPT_MESSAGE");
    const auto answered = [](HealthInfoGroup& self, bool success, const Value&) {
        if (success && self.m_CurrState == REQUEST_HELP) self.ShowRequest(true);
    };
    Multiplayer::SendHealRequest(*wrestler, Bind(this, answered));
}

// The pack that he buys is used at once.
void HealthInfoGroup::BuyPack()
{
    const Ptr<StoreData> offer = StoreDataManager::Instance().GetData(HealingManager::kPackOffer, true);
    if (!offer) return;
    const auto buy = [](HealthInfoGroup& self) { HealingManager::BuyPacks(1, Bind(&self, &HealthInfoGroup::Heal)); };
    if (PlayerInfoScript::Resources().HardCurrency() < offer->CurrencyCountFrom)
        return SimplePopupController::Instance()->ShowHardCurrencyPurchasePrompt(
            "", "!!CURRENCY_CASH_HEALTHPACK_PURCHASE", offer->CurrencyCountFrom, Bind(this, buy));
    StoreConfirmModals::Instance()->ShowConversion(offer, Bind(this, [buy](HealthInfoGroup& self, bool isConfirmed) {
        if (isConfirmed) buy(self);
    }));
}

void HealthInfoGroup::Heal()
{
    if (!wrestler || PlayerInfoScript::Resources().HealthPack() < 1) return;
    const std::string id(wrestler->Form->ID);
    const auto done = Bind(this, &HealthInfoGroup::OnHealed);
    const Ptr<TFServerOp> request = m_CurrState == MAX_HEAL ? Multiplayer::HealWrestlerMax(id, done) : Multiplayer::HealWrestler(id, done);
    Multiplayer::ExecuteWithBlocking(request);
}

// Those who have just used up their last pack hear what subscribers get.
static void OfferMorePacks()
{
    static constexpr char kRule[] = "HealthPackBoost", kOffer[] = "frontEnd_vip_health_pack_boost";
    if (PlayerInfoScript::Resources().HealthPack() > 0 || PlayerInfoScript::Player().isVIPActive() ||
        !ScheduleRuleManager_r25::CanShowSubscriptionPopup(kRule))
        return;
    ScheduleRuleManager_r25::AddNumberOfTimesPopupIsShown(kRule);
    UIManager::Instance()->QueuePush(kOffer, nullptr, /*showOnTop=*/true);
}

void HealthInfoGroup::OnHealed(bool success, const Value&)
{
    if (!success) return LogError(m_CurrState == MAX_HEAL ? "MaxHealWrestler Fail" : "HealWrestler Fail");
    if (!wrestler) return;
    ReadingPause::BeginAtFinger(); // the button goes, and the superstar's tile lies below it
    OfferMorePacks();
    onSuccesfullyHeathWrestler();
    StopAnimating();
    if (healthBar && GetObject().IsActive())
        m_animating = StartRoutine(AnimateHealthIncrease(float(wrestler->GetCurrentHP()) / float(std::max(wrestler->HP(), 1))));
}

Routine HealthInfoGroup::AnimateHealthIncrease(float target)
{
    constexpr double kSeconds = 2;
    const float start = healthBar->GetFillAmount();
    PlaySound("Sounds/Filling");
    Empty(healVFXRoot); // of the pack before
    if (healVFXRoot && healVFXPrefab) Instantiate(healVFXPrefab, healVFXRoot);
    Write(costLabel, Format("{0}/{1}", 0, PlayerInfoScript::Resources().HealthPack()));
    for (double t = 0; t < kSeconds; co_await NextFrame()) {
        t += Clock::GameDelta();
        const float way = std::min(float(t / kSeconds), 1.0f);
        healthBar->SetFillAmount(Lerp(start, target, way * (2 - way))); // slower towards the end
    }
    if (target >= 1) PlaySound("Sounds/Heal");
}
