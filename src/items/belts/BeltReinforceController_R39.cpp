#include "items/belts/BeltReinforceController_R39.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/assets/ZQXSoundPlayer.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/assets/Resources.h"
#include "engine/audio/AudioClip.h"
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
#include "items/belts/BeltRuneCurrencyController_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltSlot_R39.h"
#include "items/belts/BeltSlotData.h"
#include "items/belts/RuneEffectData.h"
#include "items/belts/StrapReinforceController_R48.h"
#include "items/EquipmentRequests.h"
#include "items/ItemEvents.h"
#include "net/RequestBuilder.h"
#include "store/purchase/LKIAPManager.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(BeltSlotTileScript_R39)
{
    TEMPLATE("Prefabs/Belts/LockedPlace");
    FIELDS(beltSlotImg, glowVFX, particleVFX, lockIcon, unlockIcon)
}
DESCRIBE(BeltReinforceController_R39)
{
    FIELDS(beltItemDisplay, notif, beltBonusName, beltCurrencyCost, unlockGroup, continueGroup, slotsRoot, slotTile)
    OPTIONAL_FIELDS(slotsLeft, infoBtn, unlockButton, currency, successTweenController)
    BUTTONS(OnClickedUnlock, OnTapContinue, OnTapBeltBonusInfo)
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
    if (const Ref<ZQXSoundPlayer> player = ZQXSoundPlayer::Instance()) player->PlayOneShot(Resources::Load<AudioClip>("Sounds/Reveal"));
    ShouldUnlock(true);
}

// ---- The belt

void BeltReinforceController_R39::OnEnabled()
{
    ICMultiplayerEvent::onReinforceStrapCallback += Bind(this, &BeltReinforceController_R39::UnlockBeltSlotCallback);
}
void BeltReinforceController_R39::OnDisabled()
{
    ICMultiplayerEvent::onReinforceStrapCallback -= Bind(this, &BeltReinforceController_R39::UnlockBeltSlotCallback);
}

void BeltReinforceController_R39::Populate(const Ptr<BeltItem_R39>& belt)
{
    mBeltItem = belt;
    Write(notif, ZQXLocalization::Get("!!R39_TITLE_STRAP_REINFORCE_RANDOM"));
    Write(beltCurrencyCost, std::to_string(mBeltItem->UnlockPrice()));
    beltItemDisplay->Populate(mBeltItem, nullptr);
    ShowBonus();
    Write(slotsLeft, ZQXLocalization::Fill("!!STRAP_PLACES_LEFT", mBeltItem->GetLockedSlotCount()));
    Switch(unlockGroup, true);
    Switch(continueGroup, false);
    if (unlockButton) unlockButton->SetInteractable(true);
    if (currency) currency->RefreshUi();
    ShowLockedSlots();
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
    Write(beltBonusName,
        effect ? mBeltItem->beltBonus->Name() + ": " + effect->GetDesc(1) : ZQXLocalization::Get("!!R39_GET_RANDOM_STRAP_BONUS_TITLE"));
}

void BeltReinforceController_R39::OnClickedUnlock()
{
    if (!mBeltItem->CanUnlockSlot()) return;
    if (PlayerInfoScript::Resources().GetCurrencyAmount("StrapCurrency") < mBeltItem->UnlockPrice())
        return LKIAPManager::ShowNotEnoughCurrency("StrapCurrency");
    if (unlockButton) unlockButton->SetInteractable(false);
    const auto allowAgain = [](BeltReinforceController_R39& self) {
        if (self.unlockButton) self.unlockButton->SetInteractable(true);
    };
    const Ptr<TFServerOp> request = Multiplayer::UnlockBeltSlot(
        mBeltItem->ID, Bind(this, [allowAgain](BeltReinforceController_R39& self, bool, const Value&) { allowAgain(self); }));
    request->IfLost(Bind(this, [allowAgain](BeltReinforceController_R39& self, bool) { allowAgain(self); }));
    Multiplayer::ExecuteWithBlocking(request);
}

// The place that is open now stays, with the light on it.
void BeltReinforceController_R39::UnlockBeltSlotCallback(const Ptr<BeltItem_R39>& belt, const std::string& bonus, const std::string& slot)
{
    if (belt->ID != mBeltItem->ID) return;
    mBeltItem = belt;
    beltItemDisplay->Populate(mBeltItem, nullptr);
    ShowBonus();
    if (currency) currency->RefreshUi();
    if (!bonus.empty() && ToLower(bonus) != "none") PlayTween(successTweenController);
    for (const Ref<BeltSlotTileScript_R39>& tile : std::exchange(listSlotTile, {}))
        if (tile && !slot.empty()) tile->HandleAfterCallback(slot);
    Write(notif, ZQXLocalization::Fill("!!R39_TITLE_STRAP_REINFORCE_DONE", ZQXLocalization::Get("!!R39_BUFF_RUNE_REINFORCE")));
    Write(slotsLeft, ZQXLocalization::Fill("!!STRAP_PLACES_LEFT", mBeltItem->GetLockedSlotCount()));
    Switch(unlockGroup, false);
    Switch(continueGroup, true);
}

void BeltReinforceController_R39::OnTapContinue()
{
    if (mBeltItem->CanUnlockSlot()) Populate(mBeltItem);
    else if (const Ref<StrapReinforceController_R48> screen = FindOnStack<StrapReinforceController_R48>()) screen->Back();
}

// Which ones there are to draw from.
void BeltReinforceController_R39::OnTapBeltBonusInfo()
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
