#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"

class Button;
class CanvasGroup;
class CurrencyData;
class Image;
class RewardEntry;
class Text;
class UITweenController;

// A currency, and how much.
class CurrencyTileScript : public Component {
    COMPONENT(CurrencyTileScript, Component)
public:
    ENUM_IN_CLASS(TileMode, WithAmount = 0, WithoutAmount)

    // The other label takes the place of the first one, with a tween.
    void Populate(const Ptr<RewardEntry>& reward, bool useAlternateLabel = false);
    void Populate(const Ptr<CurrencyData>& currency, int64_t amount, bool useAlternateLabel = false);
    void ButtonActive(bool active);
    void ShowCurrencyText(bool shown);
    void OnClick();
    void OnClickDefault(Ref<CurrencyTileScript> tile);

    TileMode mode = TileMode::WithAmount;
    Ptr<RewardEntry> CurrencyReward;
    Ref<Image> Icon;
    Ref<Text> Amount, AmountAltDisplay;
    Ref<SceneObject> AmountObject;
    Ref<UITweenController> RevealAltCountTween, ResetAltCountTween;
    Ref<Button> mButton;
    Ref<CanvasGroup> mCanvas;
    Callback<Ref<CurrencyTileScript>> OnClickCallback;
};
