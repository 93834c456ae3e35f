#include "items/belts/BeltReinforceController_R39.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Numbers.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltBonusData.h"
#include "items/belts/BeltGeneratorData.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltRuneCurrencyController_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltSlot_R39.h"
#include "items/belts/BeltSlotData.h"
#include "items/belts/plates/RuneEffectData.h"
#include "items/belts/StrapReinforceController_R48.h"
#include "items/EquipmentRequests.h"
#include "items/ItemEvents.h"
#include "net/RequestBuilder.h"
#include "store/purchase/LKIAPManager.h"
#include "ui/PlaySound.h"
#include "ui/popups/ReadingPause.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Fraction.h"
#include "ui/text/Grouped.h"
#include "ui/text/Percent.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(BeltSlotTileScript_R39)
{
    TEMPLATE("Prefabs/Belts/LockedPlace");
    FIELDS(beltSlotImg, glowVFX, particleVFX, lockIcon, unlockIcon)
}
DESCRIBE(BeltReinforceController_R39)
{
    FIELDS(beltItemDisplay, notif, beltBonusName, beltBonusValue, beltCurrencyCost, unlockGroup, continueBtn, slotsRoot, slotTile)
    OPTIONAL_FIELDS(beltName, beltRarity, beltBonusDesc, slotsLeft, infoBtn, unlockButton, currency, successTweenController)
    BUTTONS(OnClickedUnlock, OnTapContinue, OnTapBeltBonusInfo, OnTapCurrency)
}

// ---- A place that is still closed

void BeltSlotTileScript_R39::Populate(const BeltSlot_R39& slot)
{
    curSlotID = slot.SlotID;
    if (slot.Data) ZQXResourceManager::LoadOnDemandLooseTextureToImage(slot.Data->Texture, beltSlotImg);
    ShouldUnlock(false);
}

void BeltSlotTileScript_R39::ShouldUnlock(bool unlocks)
{
    Switch(lockIcon, !unlocks);
    for (const Ref<SceneObject>& part : {unlockIcon, glowVFX, particleVFX}) Switch(part, unlocks);
}

void BeltSlotTileScript_R39::HandleAfterCallback(std::string_view openedSlot)
{
    if (curSlotID != openedSlot) return DestroySoon(Ref(&GetObject()));
    PlaySound("Sounds/Reveal");
    ShouldUnlock(true);
}

// ---- The belt

void BeltReinforceController_R39::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onReinforceStrapCallback, &BeltReinforceController_R39::UnlockBeltSlotCallback);
}

void BeltReinforceController_R39::Populate(const Ptr<BeltItem_R39>& belt, Callback<bool> reinforced)
{
    if (belt) mBeltItem = belt;
    if (currency) currency->RefreshUi();
    if (!mBeltItem) return;
    reinforceCallback = std::move(reinforced);
    unlockCost = mBeltItem->UnlockPrice();
    Write(beltCurrencyCost, Grouped(unlockCost));
    Write(beltName, mBeltItem->Name);
    const Ptr<BeltRarityData> rarity = mBeltItem->BeltRarityData();
    Switch(beltRarity, rarity && mBeltItem->isOverrideName); // otherwise the name tells it
    if (rarity) Write(beltRarity, rarity->Name());
    beltItemDisplay->Populate(mBeltItem, nullptr, {}, BeltDisplayType::Reinforce);
    UpdateButtonsStatus(/*greyed=*/false, /*active=*/true);
    ShowBonus();
    Write(notif, ZQXLocalization::Get("!!R39_TITLE_STRAP_REINFORCE_RANDOM"));
    Write(slotsLeft, ZQXLocalization::Fill("!!STRAP_PLACES_LEFT", mBeltItem->GetLockedSlotCount()));
    ShowLockedSlots();
}

void BeltReinforceController_R39::UpdateButtonsStatus(bool greyed, bool active)
{
    if (unlockGroup->IsActive() != active) ReadingPause::Begin(); // "Continue" and the next price stand in one place
    Switch(unlockGroup, active);
    Switch(continueBtn, !active);
    if (unlockButton) unlockButton->SetInteractable(!greyed);
}

void BeltReinforceController_R39::ShowLockedSlots()
{
    List<Ptr<BeltSlot_R39>> locked = mBeltItem->Slots;
    locked.RemoveIf([](const Ptr<BeltSlot_R39>& slot) { return slot->SlotStatus != BeltSlotStatus::Locked; });
    if (locked.empty()) return;
    StableSort(locked, [](const Ptr<BeltSlot_R39>& a, const Ptr<BeltSlot_R39>& b) { return a->SlotID < b->SlotID; });
    Empty(slotsRoot);
    listSlotTile.clear();
    for (const Ptr<BeltSlot_R39>& slot : locked) {
        listSlotTile.Add(Instantiate(slotTile, slotsRoot)->GetComponent<BeltSlotTileScript_R39>());
        listSlotTile.back()->Populate(*slot);
    }
}

void BeltReinforceController_R39::ShowBonus()
{
    const Ptr<NonBuffRuneEffectData> effect = mBeltItem->beltBonus ? mBeltItem->beltBonus->EffectData() : nullptr;
    Switch(infoBtn, !mBeltItem->beltBonus);
    Switch(beltBonusDesc, bool(effect));
    if (effect) return PopulateSlotEffect(*effect);
    Write(beltBonusName, ZQXLocalization::Get("!!R39_GET_RANDOM_STRAP_BONUS_TITLE"));
    Write(beltBonusValue, "");
}

void BeltReinforceController_R39::PopulateSlotEffect(const NonBuffRuneEffectData& effect)
{
    Write(beltBonusName, mBeltItem->beltBonus->Name());
    Write(beltBonusDesc, effect.GetDesc(1));
    const bool isShare = effect.isPercentType || effect.TriggerScript == "PctChanceForExtraTurn";
    const std::string value =
        isShare ? std::to_string(ToInt(RoundHalfEven(effect.Param1 * 100))) + PercentSign() : Fraction(effect.Param1, "0.##");
    Write(beltBonusValue, effect.Param1 == 0 ? "" : (effect.Param1 > 0 ? "+" : "") + value);
}

void BeltReinforceController_R39::OnClickedUnlock()
{
    if (!mBeltItem || !mBeltItem->CanUnlockSlot()) return;
    if (PlayerInfoScript::Resources().GetCurrencyAmount("StrapCurrency") < unlockCost)
        return LKIAPManager::ShowNotEnoughCurrency("StrapCurrency");
    UpdateButtonsStatus(/*greyed=*/true, /*active=*/true);
    const auto allowAgain = [](BeltReinforceController_R39& self, bool, const Value&) {
        if (self.unlockButton) self.unlockButton->SetInteractable(true);
    };
    const Ptr<TFServerOp> request = Multiplayer::UnlockBeltSlot(mBeltItem->ID, Bind(this, allowAgain))->AlsoIfLost();
    Multiplayer::ExecuteWithBlocking(request);
}

void BeltReinforceController_R39::UnlockBeltSlotCallback(const Ptr<BeltItem_R39>& belt, const std::string& bonus, const std::string& slot)
{
    if (!mBeltItem || belt->ID != mBeltItem->ID) return;
    mBeltItem = belt;
    slotUnlockedID = slot;
    bonusUnlockedID = ToLower(bonus) == "none" ? "" : bonus;
    StartRoutine(ShowResult());
}

// First the bonus that came with it, then the place: it stays with the light on it, and the others go.
Routine BeltReinforceController_R39::ShowResult()
{
    const InputLock::Hold lock;
    if (currency) currency->RefreshUi();
    Switch(infoBtn, false);
    if (!bonusUnlockedID.empty()) {
        ShowBonus();
        co_await PlayToEnd(successTweenController);
    }
    beltItemDisplay->Populate(mBeltItem, nullptr, {}, BeltDisplayType::Reinforce);
    if (!slotUnlockedID.empty()) {
        Write(notif, ZQXLocalization::Fill("!!R39_TITLE_STRAP_REINFORCE_DONE", ZQXLocalization::Get("!!R39_BUFF_RUNE_REINFORCE")));
        for (const Ref<BeltSlotTileScript_R39>& tile : std::exchange(listSlotTile, {}))
            if (tile) tile->HandleAfterCallback(slotUnlockedID);
    }
    Write(slotsLeft, ZQXLocalization::Fill("!!STRAP_PLACES_LEFT", mBeltItem->GetLockedSlotCount()));
    UpdateButtonsStatus(/*greyed=*/false, /*active=*/false);
    if (const Callback<bool> reinforced = reinforceCallback) reinforced(true);
}

void BeltReinforceController_R39::OnTapContinue()
{
    if (mBeltItem->CanUnlockSlot()) Populate(mBeltItem, reinforceCallback);
    else CloseScreen();
}

void BeltReinforceController_R39::OnTapCurrency()
{
    if (currency) currency->OnCurrencyClicked();
}

void BeltReinforceController_R39::CloseScreen()
{
    if (const Ref<StrapReinforceController_R48> screen = FindOnStack<StrapReinforceController_R48>()) screen->Back();
}

// Which ones there are to draw from.
void BeltReinforceController_R39::OnTapBeltBonusInfo()
{
    const Ptr<BeltGeneratorData> generator = mBeltItem ? mBeltItem->GetGeneratorData() : nullptr;
    List<std::string> names;
    if (generator)
        for (const std::string& id : generator->Bonuses)
            if (const Ptr<BeltBonusData> bonus = BeltBonusDataManager_R39::Instance().GetData(id)) names.Add("- " + bonus->Name());
    if (!names.empty())
        UIToolTipController::Instance()->Show(
            infoBtn, {.tailDirection = UIToolTipController::TailDirection::Right}, JoinTexts(names, "\n"));
}
