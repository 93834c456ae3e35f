#include "app/profile/inventory/CurrencyTileScript.h"

#include "app/profile/GameStateData.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(CurrencyTileScript)
{
    TEMPLATE("Prefabs/UI_FrontEnd_Currency_Tile");
    FIELDS(Icon, Amount, AmountAltDisplay, AmountObject, RevealAltCountTween, ResetAltCountTween, mButton)
    OPTIONAL_FIELDS(mode, mCanvas)
    BUTTONS(OnClick)
}

void CurrencyTileScript::Populate(const Ptr<RewardEntry>& reward, bool useAlternateLabel)
{
    if (!reward || !reward->ItemRewarded) return;
    CurrencyReward = reward;
    if (!reward->ItemRewarded->Currency) SharedSpritesHolder::LoadMapRewardSpriteToImage(Icon, *reward);
    Populate(reward->ItemRewarded->Currency, reward->Amount, useAlternateLabel);
}

void CurrencyTileScript::Populate(const Ptr<CurrencyData>& currency, int64_t amount, bool useAlternateLabel)
{
    if (currency) {
        if (Icon) currency->LoadTextureToImage(Icon);
        CurrencyReward = New<RewardEntry>(New<InventoryItem>(currency), int(amount));
    }
    const std::string number = ZQXLocalization::GetFormattedNumber(amount);
    // In a feud the currency is health.
    if (Amount) Amount->SetText(PlayerInfoScript::State().IsFactionFeud ? "+" + number + "% HP" : "x" + number);
    if (AmountObject) AmountObject->SetActive(mode == TileMode::WithAmount);
    if (ResetAltCountTween) ResetAltCountTween->Play();
    const bool usesOtherLabel = useAlternateLabel && AmountAltDisplay;
    if (Amount && (usesOtherLabel || &Amount->GetObject() != AmountObject.get())) ShowCurrencyText(!usesOtherLabel);
    if (usesOtherLabel) {
        AmountAltDisplay->SetText("x" + number);
        if (RevealAltCountTween) RevealAltCountTween->Play();
    }
    OnClickCallback = Bind(this, &CurrencyTileScript::OnClickDefault);
}

void CurrencyTileScript::ButtonActive(bool active)
{
    if (mButton) mButton->SetInteractable(active);
    if (mCanvas) mCanvas->SetInteractable(active);
}
void CurrencyTileScript::ShowCurrencyText(bool shown)
{
    if (Amount) Amount->GetObject().SetActive(shown);
}

void CurrencyTileScript::OnClick()
{
    if (OnClickCallback) OnClickCallback(this);
}
void CurrencyTileScript::OnClickDefault(Ref<CurrencyTileScript>)
{
    if (CurrencyReward && CurrencyReward->ItemRewarded->Currency)
        InventoryModalsScript::ShowLoot(CurrencyReward->ItemRewarded->Currency, CurrencyReward->Amount, {.noButtons = true});
}
