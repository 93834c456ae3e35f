#include "items/belts/StrapReinforceController_R48.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltBonusData.h"
#include "items/belts/BeltGeneratorData.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/BeltRuneCurrencyController_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/RuneEffectData.h"
#include "items/EquipmentRequests.h"
#include "items/ItemEvents.h"
#include "net/RequestBuilder.h"
#include "store/purchase/LKIAPManager.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(StrapReinforceController_R48)
{
    TEMPLATE("Prefabs/frontEnd_strap_reinforce_r48");
    FIELDS(beltItemDisplay, notif, beltBonusName, beltCurrencyCost, unlockGroup, continueGroup)
    OPTIONAL_FIELDS(slotsLeft, infoBtn, unlockButton, currency, successTweenController)
    BUTTONS(OnClickedUnlock, OnTapContinue, OnTapBeltBonusInfo)
}

static constexpr const char* kScreen = "frontEnd_strap_reinforce_r48";
static const ScreenFacts s_facts(kScreen, {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

void StrapReinforceController_R48::ShowStrapReinforcePopup(const Ptr<BeltItem_R39>& belt)
{
    UIManager::Instance()->QueuePush(kScreen, New<ScreenInfo>(ScreenInfo{{"belt_item", belt}}), /*showOnTop=*/true);
}

Routine StrapReinforceController_R48::PushRoutine(Ptr<ScreenInfo> info)
{
    mBeltItem = info->Get<Ptr<BeltItem_R39>>("belt_item");
    Populate();
    co_await UIScreen::PushRoutine(info);
}

void StrapReinforceController_R48::OnEnabled()
{
    ICMultiplayerEvent::onReinforceStrapCallback += Bind(this, &StrapReinforceController_R48::UnlockBeltSlotCallback);
}
void StrapReinforceController_R48::OnDisabled()
{
    ICMultiplayerEvent::onReinforceStrapCallback -= Bind(this, &StrapReinforceController_R48::UnlockBeltSlotCallback);
}

void StrapReinforceController_R48::Populate()
{
    Write(notif, ZQXLocalization::Get("!!R39_TITLE_STRAP_REINFORCE_RANDOM"));
    Write(beltCurrencyCost, std::to_string(mBeltItem->UnlockPrice()));
    beltItemDisplay->Populate(mBeltItem, nullptr);
    ShowBonus();
    Write(slotsLeft, ZQXLocalization::Fill("!!STRAP_PLACES_LEFT", mBeltItem->CountSlots(BeltSlotStatus::Locked)));
    Switch(unlockGroup, true);
    Switch(continueGroup, false);
    if (unlockButton) unlockButton->SetInteractable(true);
    if (currency) currency->RefreshUi();
}

void StrapReinforceController_R48::ShowBonus()
{
    const Ptr<NonBuffRuneEffectData> effect = mBeltItem->beltBonus ? mBeltItem->beltBonus->EffectData() : nullptr;
    Switch(infoBtn, !mBeltItem->beltBonus);
    Write(beltBonusName,
        effect ? mBeltItem->beltBonus->Name() + ": " + effect->GetDesc(1) : ZQXLocalization::Get("!!R39_GET_RANDOM_STRAP_BONUS_TITLE"));
}

void StrapReinforceController_R48::OnClickedUnlock()
{
    if (!mBeltItem->CanUnlockSlot()) return;
    if (PlayerInfoScript::Resources().GetCurrencyAmount("StrapCurrency") < mBeltItem->UnlockPrice())
        return LKIAPManager::ShowNotEnoughCurrency("StrapCurrency");
    if (unlockButton) unlockButton->SetInteractable(false);
    const auto allowAgain = [](StrapReinforceController_R48& self) {
        if (self.unlockButton) self.unlockButton->SetInteractable(true);
    };
    const Ptr<TFServerOp> request = Multiplayer::UnlockBeltSlot(
        mBeltItem->ID, Bind(this, [allowAgain](StrapReinforceController_R48& self, bool, const Value&) { allowAgain(self); }));
    request->IfLost(Bind(this, [allowAgain](StrapReinforceController_R48& self, bool) { allowAgain(self); }));
    Multiplayer::ExecuteWithBlocking(request);
}

void StrapReinforceController_R48::UnlockBeltSlotCallback(const Ptr<BeltItem_R39>& belt, const std::string& bonus, const std::string&)
{
    if (belt->ID != mBeltItem->ID) return;
    mBeltItem = belt;
    Populate();
    if (!bonus.empty() && ToLower(bonus) != "none") PlayTween(successTweenController);
    Write(notif, ZQXLocalization::Fill("!!R39_TITLE_STRAP_REINFORCE_DONE", ZQXLocalization::Get("!!R39_BUFF_RUNE_REINFORCE")));
    Switch(unlockGroup, false);
    Switch(continueGroup, true);
}

void StrapReinforceController_R48::OnTapContinue()
{
    if (mBeltItem->CanUnlockSlot()) Populate();
    else Back();
}

// Which ones there are to draw from.
void StrapReinforceController_R48::OnTapBeltBonusInfo()
{
    const Ptr<BeltGeneratorData> generator = mBeltItem->GetGeneratorData();
    List<std::string> names;
    if (generator)
        for (const std::string& id : generator->Bonuses)
            if (const Ptr<BeltBonusData> bonus = BeltBonusDataManager_R39::Instance().GetData(id)) names.Add("- " + bonus->Name());
    if (!names.empty())
        UIToolTipController::Instance()->Show(
            infoBtn, {.tailDirection = UIToolTipController::TailDirection::Right}, JoinTexts(names, "\n"));
}
