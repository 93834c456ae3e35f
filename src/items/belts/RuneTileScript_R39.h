#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"
#include "items/belts/TileReveal.h"

class BuffRuneGeneratorData;
class Image;
class RuneData;
class RuneItem_R39;
class Text;
class UITweenController;
class WrestlerTileScript;

ENUM(RuneTileMode, None = 0, Inventory, BeltInventory, GachaRevealAnim, GrabbagRevealAnim, RuneDetailInventory)

// The tile of a rune, or of a reward that brings a random one.
class RuneTileScript_R39 : public Component {
    COMPONENT(RuneTileScript_R39, Component)
public:
    void Populate(
        const Ptr<RuneItem_R39>& rune, Callback<> onClick, const std::string& amount = {}, RuneTileMode mode = RuneTileMode::None);
    void Populate(const Ptr<RuneData>& row, Callback<> onClick); // one of that kind
    void PopulateGenerator(const Ptr<BuffRuneGeneratorData>& generator, Callback<> onClick);
    void OnTapRuneItem();
    void SetAmountText(const std::string& amount);
    void SetActiveMailIcons(bool shown);
    void OnUpgradeSuccess(); // the level is another one
    // In the inventory: whether it is chosen, alone or as one of several, and whether the belt that is shown has a place for it.
    void ShowMarks(bool isSelected, bool isOneOfSeveral, bool isUsable);

    void SpecialSetupForGrabbag() {} // its effects need none
    void PlayRevealAnim(Callback<> done);
    void ResetAnimState();

    Ptr<RuneItem_R39> RuneItem;

    bool isOneOfMany = false; // its reveal then doesn't tell that it went to the mail

    // Parts of the template
    Ref<Image> rarityBorderTexture, mainEffectTextureIcon, setTexture;
    Ref<Text> levelText, starText, amountText;
    Ref<SceneObject> selectedObj, selectedObjCheckGreen, overlayGroup, newBadgeObj, AwardInMailContainer, equipedGroup, wrestlerGroup,
        beltEquipedGroup;
    Ref<WrestlerTileScript> wrestlerItemTemplate;
    Ref<UITweenController> revealTween;

private:
    void SetClick(Callback<> onClick);
    void ShowWearer();

    RuneTileMode tileMode = RuneTileMode::None;
    Ref<WrestlerTileScript> wrestlerTile;
    Callback<> onclickRuneTileCallback;
    TileReveal m_reveal;
};
