#pragma once
#include "engine/core/ClassInfo.h"
#include "engine/core/Ptr.h"
#include "engine/core/Ref.h"

class CurrencyData;
class Image;
class SceneObject;
class Text;

// One button with a number of pulls and its price. Whoever opens the same once more needs it after the screen has changed.
struct ButtonSet {
    RECORD(ButtonSet)
    // Parts of the template
    Ref<SceneObject> ButtonParent;
    Ref<Text> CostLabel, CountLabel;
    Ref<Image> CurrencyIcon;
    Ref<SceneObject> PercentOffParent;
    Ref<Text> PercentOffLabel;
    Ref<SceneObject> Guaranteed;
    Ref<Text> GuaranteedValue, GuaranteedRarity;
    int GachaPullOption = 0; // 1 to 3: which of the event's

    Ptr<CurrencyData> Currency;
    int Cost = 0;           // of all pulls together
    int GachaPackCount = 0; // pulls; -1: as many as the cost says
    bool UseToken = false;  // paid in the event's own currency
    std::string DiscountValue;
    bool isGuaranteed = false;
    std::string GuaranteedItemAmount; // "1:!!GACHA_RESULT_RARITY5:F5A623"
};
