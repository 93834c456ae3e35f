#include "items/belts/BeltRuneCurrencyController_R39.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/EngineUtils.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Text.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/CurrencyData.h"
#include "items/ItemEvents.h"
#include "store/StoreRequests.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(BeltRuneCurrencyController_R39)
{
    TEMPLATE("Prefabs/Runes/Currency");
    FIELDS(currencyIcon, lblCurrencyValue)
    OPTIONAL_FIELDS(timerValue, timerGroup, currencyID, isGetAmountFromInvt)
    BUTTONS(OnCurrencyClicked)
}

static constexpr const char* kOfSkillRunes = "SkillRuneCurrency";

void BeltRuneCurrencyController_R39::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onProcessInventoryUpdate, &BeltRuneCurrencyController_R39::OnInventoryUpdate);
    RefreshUi();
}

bool BeltRuneCurrencyController_R39::IsFilledUp() const { return isGetAmountFromInvt && currencyID == kOfSkillRunes; }

void BeltRuneCurrencyController_R39::RefreshUi()
{
    if (!currencyID.empty() && isGetAmountFromInvt) Populate(currencyID, PlayerInfoScript::Resources().GetCurrencyAmount(currencyID));
}

void BeltRuneCurrencyController_R39::Populate(const std::string& currency, int64_t amount)
{
    const Ptr<CurrencyData> row = CurrencyDataManager::Instance().GetCurrencyData(currency);
    if (!row) return;
    currencyData = row;
    currencyID = currency;
    currencyAmount = amount;
    std::string text = EngineUtils::FormatTruncateLargeNum(double(amount));
    if (IsFilledUp()) {
        BeltRuneManager_R39::GetSkillRuneCurrencyConfig(resetValue, maxValue);
        text += "/" + Grouped(maxValue);
        ShowTime();
    }
    Write(lblCurrencyValue, text);
    Switch(timerGroup, IsFilledUp());
    row->LoadTextureToImage(currencyIcon);
}

// ---- Filling up

double BeltRuneCurrencyController_R39::GetTimeToRegenSkillRune()
{
    const int64_t next = int64_t(PlayerInfoScript::Player().SkillRuneCurrencyNextUpdate);
    return next == 0 ? 0 : std::max<double>(0, double(next - TFUtils::EpochTimeMillis()) / 1000);
}

void BeltRuneCurrencyController_R39::ShowTime()
{
    skillRuneTimer = ToInt(GetTimeToRegenSkillRune());
    Write(timerValue, skillRuneTimer > 0 ? PlayerInfoScript::BuildSeasonDaysString(skillRuneTimer) : "");
}

void BeltRuneCurrencyController_R39::OnFrame()
{
    if (!IsFilledUp() || !currencyData) return;
    const int most = MiscParams::Instance().SRCRegenRetry; // 0: no end
    int& asked = BeltRuneManager_R39::GetBeltRuneManager()->TotalSRCRegenCalled;
    if (most > 0 && asked >= most) return AskToReload();
    if (m_isAsking || Clock::Real() < m_nextLook) return;
    m_nextLook = Clock::Real() + 1;
    ShowTime();
    if (skillRuneTimer >= 1) {
        asked = 0;
        return;
    }
    ++asked;
    AskForPeriod();
}

void BeltRuneCurrencyController_R39::AskForPeriod()
{
    m_isAsking = true;
    const auto answered = [](BeltRuneCurrencyController_R39& self, bool, const Value&) { self.m_isAsking = false; };
    Multiplayer::RegenSkillRuneCurrency(Bind(this, answered))->AlsoIfLost()->Execute();
}

void BeltRuneCurrencyController_R39::AskToReload()
{
    if (std::exchange(forcedReloadGame, true)) return;
    SimplePopupController::Instance()->ShowMessage(
        ZQXLocalization::Get("!!R39_BELT_RUNE_DATA_UPDATED_TITLE"), ZQXLocalization::Get("!!R39_BELT_RUNE_DATA_UPDATED_BODY"),
        [] { SpindleStartUpScene::Instance()->ReloadGame(); }, ZQXLocalization::Get("!!RELOAD_GAME"),
        SimplePopupController::PopupPriority::ServerError);
}

// ---- What it is

std::string BeltRuneCurrencyController_R39::Describe() const
{
    const std::string about = ZQXLocalization::Get(currencyData->Description);
    if (currencyID == kOfSkillRunes) return about + "\n" + ZQXLocalization::Fill("!!SKILL_RUNE_CURR_DESC_2", resetValue, maxValue);
    return ZQXLocalization::Fill(currencyID == "BuffRuneCurrency" ? "!!R39_RUNE_CURR_TOOLTIP_TOTAL" : "!!R39_BELT_CURR_TOOLTIP_TOTAL",
               ZQXLocalization::GetFormattedNumber(currencyAmount)) +
           "\n" + about;
}

static Ptr<PlayerSubsData> OfferedSubscription()
{
    const Ptr<PlayerSubsData> group = PlayerInfoScript::Subscriptions().GetPlayerSubsData(MiscParams::Instance().SkillRuneSubs);
    return group && !group->IsSubscriber() ? group : nullptr;
}

void BeltRuneCurrencyController_R39::OnCurrencyClicked()
{
    if (!currencyData) return;
    if (currencyID == kOfSkillRunes) OnSkillRuneClicked();
    else ShowTooltip();
}

void BeltRuneCurrencyController_R39::ShowTooltip()
{
    UIToolTipController::Instance()->Show(
        &lblCurrencyValue->GetObject(), {.tailDirection = UIToolTipController::TailDirection::Up, .fixedWidth = 250}, Describe());
}

// Whoever could subscribe is told what that would bring.
void BeltRuneCurrencyController_R39::OnSkillRuneClicked()
{
    if (!OfferedSubscription()) return ShowTooltip();
    using Entry = SimplePopupController::NewButtonContext;
    SimplePopupController::Instance()->ShowNewContext(GetObject().GetTransform().GetPosition(),
        {{Describe() + "\n" + ZQXLocalization::Get("!!SKILL_RUNE_CURR_DESC_3"), nullptr, Entry::ButtonColor::TipText},
            {ZQXLocalization::Get("!!BUTTON_SUBPROMO_SUBSCRIBE"), Bind(this, &BeltRuneCurrencyController_R39::ShowSubsPopup),
                Entry::ButtonColor::Orange}});
}

void BeltRuneCurrencyController_R39::ShowSubsPopup()
{
    if (OfferedSubscription()) SubscriptionOfferDetailController_r32::Open(MiscParams::Instance().SkillRuneSubs);
}
