#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Image;
class RewardEntry;
class Text;
class UITweenController;

// A skin as a reward. One that the player owns already turns into a currency, which the tile shows on its owner's cue.
class SkinTileScript : public Component {
    COMPONENT(SkinTileScript, Component)
public:
    void Populate(const Ptr<RewardEntry>& entry);
    void Populate(std::string_view skinID); // only its picture

    void ShowCurrencyBanner() { SetActiveCurrencyAmount(true); }
    void SetActiveCurrencyAmount(bool active);
    void SetActiveCurrencyBanner(int amount); // hidden below 1
    void ShowConvertedToCurrency();           // at once
    void ShowBackgroundAndPlusIconWhenGrouping();

    void PlayDuplicateTweens();
    void PlayDuplicateFlipOverTweens();
    void PlayDuplicateHideTweens();
    void PlayMonthlyCalendarClaimTween();

    void OnClickTile() { OnClickCallback(this); }
    void ShowItemPopup(Ref<SkinTileScript> tile);

    void OnDestroyed() override { StopPictureLoad(); }

    Ptr<SkinData> skin;
    Ptr<RewardEntry> rewardEntry;
    Callback<Ref<SkinTileScript>> OnClickCallback;

    // Parts of the template
    Ref<Image> skinImage, plusIcon, backgroundFrame, frameParent;
    Ref<Text> skinCurrencyAmount, CurrencyBannerLabel;
    Ref<SceneObject> CurrencyBanner, FireworkBurst;
    Ref<UITweenController> currencyConversionTween, flashUpTween, flashDownTween, showDupTween, hideDupTween, montlyCalendarClaimTween;

private:
    void ShowPicture(const Ptr<SkinData>& row);
    void StopPictureLoad();
    void WriteCurrency(int amount);
    Routine BurstAfterFlip();

    int skinImageLoadId = 0;
};
