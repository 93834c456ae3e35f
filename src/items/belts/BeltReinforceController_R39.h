#pragma once
#include "engine/core/Callback.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class BeltItem_R39;
class BeltItemDisplayController_R39;
class BeltRuneCurrencyController_R39;
class BeltSlot_R39;
class Button;
class Image;
class NonBuffRuneEffectData;
class Text;
class UITweenController;

// A place of a belt that is still closed. When one opens, the others go.
class BeltSlotTileScript_R39 : public Component {
    COMPONENT(BeltSlotTileScript_R39, Component)
public:
    void Populate(const BeltSlot_R39& slot);
    void ShouldUnlock(bool unlocks);
    void HandleAfterCallback(std::string_view openedSlot);

    Ref<Image> beltSlotImg;
    Ref<SceneObject> glowVFX, particleVFX, lockIcon, unlockIcon;

private:
    std::string curSlotID;
};

// Opens the next place of a belt, one after the other. A belt without a bonus may get one with that; the server draws it.
class BeltReinforceController_R39 : public Component {
    COMPONENT(BeltReinforceController_R39, Component)
public:
    void Populate(const Ptr<BeltItem_R39>& belt, Callback<bool> reinforced); // which runs for each place
    void CloseScreen();
    void OnEnabled() override;

    void OnClickedUnlock();
    void OnTapContinue(); // to the next place, if there is one
    void OnTapBeltBonusInfo();
    void OnTapCurrency(); // says what it is

    // Parts of the template
    Ref<BeltItemDisplayController_R39> beltItemDisplay;
    Ref<Text> notif, beltName, beltRarity, beltBonusName, beltBonusValue, beltBonusDesc, beltCurrencyCost, slotsLeft;
    Ref<SceneObject> infoBtn, unlockGroup, continueBtn, slotsRoot, slotTile;
    Ref<Button> unlockButton;
    Ref<BeltRuneCurrencyController_R39> currency;
    Ref<UITweenController> successTweenController;

private:
    void ShowBonus();
    void PopulateSlotEffect(const NonBuffRuneEffectData& effect);
    void UpdateButtonsStatus(bool greyed, bool active);
    void ShowLockedSlots();
    void UnlockBeltSlotCallback(const Ptr<BeltItem_R39>& belt, const std::string& bonus, const std::string& slot);

    Routine ShowResult();

    Ptr<BeltItem_R39> mBeltItem;
    int unlockCost = 0;
    std::string slotUnlockedID, bonusUnlockedID; // of the last reply
    Callback<bool> reinforceCallback;
    List<Ref<BeltSlotTileScript_R39>> listSlotTile;
};
