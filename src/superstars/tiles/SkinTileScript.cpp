#include "superstars/tiles/SkinTileScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "core/OptionalFields.h"
#include "engine/core/Log.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "items/RewardEntry.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SkinVisualData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(SkinTileScript)
{
    TEMPLATE("Prefabs/UI_All_Skin_Tile");
    FIELDS(skinImage, plusIcon, backgroundFrame, skinCurrencyAmount, CurrencyBannerLabel, CurrencyBanner, FireworkBurst)
    FIELDS(currencyConversionTween, flashUpTween, flashDownTween, showDupTween, hideDupTween, montlyCalendarClaimTween)
    OPTIONAL_FIELDS(frameParent)
    BUTTONS(OnClickTile)
}

// ---- Filling

void SkinTileScript::Populate(const Ptr<RewardEntry>& entry)
{
    if (!entry) return LogWarning("Skin Tile Reward Entry is NULL");
    rewardEntry = entry;
    skin = entry->ItemRewarded->Skin;
    ShowPicture(skin);
    if (entry->ConvertedToItem) WriteCurrency(entry->ConvertedToItem->Amount);
}

void SkinTileScript::Populate(std::string_view skinID) { ShowPicture(SkinDataManager::Instance().GetData(skinID, true)); }

void SkinTileScript::ShowPicture(const Ptr<SkinData>& row)
{
    StopPictureLoad();
    if (const Ptr<SkinVisualData> visual = row ? row->SkinVisual() : nullptr)
        skinImageLoadId = ZQXResourceManager::LoadOnDemandLooseTextureToImage(visual->SkinIcon(), skinImage);
}

void SkinTileScript::StopPictureLoad()
{
    if (skinImageLoadId == 0) return;
    ZQXResourceManager::StopLoadResourceCoroutine(std::exchange(skinImageLoadId, 0));
    ZQXResourceManager::RemoveOdlLoadingIcon(skinImage);
}

void SkinTileScript::ShowBackgroundAndPlusIconWhenGrouping()
{
    Switch(plusIcon, true);
    Switch(backgroundFrame, true);
    skinImage->GetRectTransform().SetSize({430, 512});
    skinImage->GetRectTransform().SetLocalPosition({0, 10, 0});
    if (frameParent) frameParent->GetRectTransform().SetLocalScale({0.475f, 0, 0}); // flat, so that only the group's frame is seen
}

void SkinTileScript::ShowItemPopup(Ref<SkinTileScript>)
{
    if (rewardEntry) InventoryModalsScript::ShowReward(rewardEntry);
}

// ---- A second one of the same

void SkinTileScript::WriteCurrency(int amount)
{
    Write(CurrencyBannerLabel, "+" + Grouped(amount));
    Write(skinCurrencyAmount, Grouped(amount));
}

void SkinTileScript::SetActiveCurrencyAmount(bool active) { Switch(CurrencyBanner, active); }

void SkinTileScript::SetActiveCurrencyBanner(int amount)
{
    SetActiveCurrencyAmount(amount >= 1);
    if (amount >= 1) WriteCurrency(amount);
}

void SkinTileScript::ShowConvertedToCurrency()
{
    SetActiveCurrencyAmount(false);
    if (!currencyConversionTween) return;
    currencyConversionTween->Play();
    currencyConversionTween->ForceEnd();
}

void SkinTileScript::PlayDuplicateTweens() { PlayTween(showDupTween); }
void SkinTileScript::PlayDuplicateHideTweens() { PlayTween(flashDownTween); }
void SkinTileScript::PlayMonthlyCalendarClaimTween() { PlayTween(montlyCalendarClaimTween); }

void SkinTileScript::PlayDuplicateFlipOverTweens()
{
    for (const Ref<UITweenController>& tween : {currencyConversionTween, flashUpTween, hideDupTween}) PlayTween(tween);
    StartRoutine(BurstAfterFlip());
}

Routine SkinTileScript::BurstAfterFlip()
{
    co_await Seconds(0.35);
    Switch(FireworkBurst, true);
}
