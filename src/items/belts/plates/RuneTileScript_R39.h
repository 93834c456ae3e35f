#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "items/belts/TileReveal.h"

class BuffRuneGeneratorData;
class Button;
class Image;
class RectTransform;
class RuneData;
class RuneInventoryScreen_R39;
class RuneItem_R39;
class Sprite;
class Text;
class UIButtonScale;
class UITweenController;
class WrestlerTileScript;
enum class RuneRarity : int;

ENUM(RuneTileMode, None = 0, Inventory, BeltInventory, GachaRevealAnim, GrabbagRevealAnim, RuneDetailInventory)

// The tile of a rune, or of a reward that brings a random one.
class RuneTileScript_R39 : public Component {
    COMPONENT(RuneTileScript_R39, Component)
public:
    void Populate(
        const Ptr<RuneItem_R39>& rune, Callback<> onClick, const std::string& amount = {}, RuneTileMode mode = RuneTileMode::None);
    void Populate(const Ptr<RuneData>& row, Callback<> onClick); // one of that kind
    void PopulateGenerator(const Ptr<BuffRuneGeneratorData>& generator, Callback<> onClick);

    // A tile in the player's list of runes. What is new there and has come into the list's frame has been seen.
    struct Seen {
        Ref<RectTransform> frame;
        Function<bool, const Ptr<RuneItem_R39>&> isSeen;
        Callback<const Ptr<RuneItem_R39>&> setSeen;
    };
    void RuneInventoryPopulate(
        const Ptr<RuneItem_R39>& rune, bool badgeState, Callback<> onClick, const Ref<RuneInventoryScreen_R39>& inventory, Seen seen);
    void UpdateSelectedStatus(); // and whether the belt that is shown has a place for it
    void ToggleSelected(bool selected);
    void ShowMarks(bool isSelected, bool isOneOfSeveral, bool isUsable);

    void SetupRuneTileClickCallback(Callback<> onClick); // without one it cannot be tapped
    void OnTapRuneItem();
    void SetAmountText(const std::string& amount);
    void SetActiveMailIcons(bool shown);
    void OnUpgradeSuccess(); // the level is another one

    void SpecialSetupForGrabbag() {} // its effects are pictures, which stand in every layer
    void PlayRevealAnim(Callback<> done);
    void ResetAnimState();
    void OnFrame() override;

    Ptr<RuneItem_R39> RuneItem;

    bool isOneOfMany = false; // its reveal then doesn't tell that it went to the mail

    // Parts of the template
    Ref<Image> rarityBorderTexture, setTexture, mainEffectTextureBg, mainEffectTextureIcon;
    Ref<Text> levelText, starText, amountText, starRandomTextMin, starRandomTextMax;
    Ref<SceneObject> starRandomTextContainer; // from which to which stars
    Ref<SceneObject> selectedObj, selectedObjCheckGreen, newBadgeObj, mBadgeRuneIndividual, AwardInMailContainer;
    Ref<SceneObject> equipedGroup, wrestlerGroup, beltEquipedGroup;
    Ref<WrestlerTileScript> wrestlerItemTemplate;
    List<Ref<SceneObject>> overlayGroup, overlayGroupSkillRune; // over what the belt has no place for
    Ptr<Sprite> randomFrame, randomSetIcon;                     // of what is still open
    Ref<UIButtonScale> uiButtonScale;
    // Of the reveal
    Ref<SceneObject> mainGroup, frameFxObject, numberFXGroup;
    List<Ref<Text>> textFXObjects;
    Ref<SceneObject> basicStarExplode, epicStarExplode, legendaryStarExplode, basicMainExplode, epicMainExplode, legendaryMainExplode;
    Ref<UITweenController> basicRevealController, epicRevealController, legendaryRevealController, setTextureRevealController;
    List<Ref<UITweenController>> numberTweenControllers; // by stars

private:
    bool IsRevealed() const { return tileMode == RuneTileMode::GachaRevealAnim || tileMode == RuneTileMode::GrabbagRevealAnim; }
    void ShowEffect();
    void ShowWearer();
    void UpdateStarRandomText(bool shown, int least, int most);
    void HideBursts();
    void PostNumberFxCallback();
    Ref<UITweenController> SetReveal() const; // none for a rune without a set: it would switch the empty picture on

    RuneTileMode tileMode = RuneTileMode::None;
    Ref<RuneInventoryScreen_R39> runeInventory;
    Seen m_seen;
    Ref<WrestlerTileScript> wrestlerTile;
    Callback<> onclickRuneTileCallback;
    TileReveal m_reveal;
};
