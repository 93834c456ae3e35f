#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "items/belts/TileReveal.h"
#include "superstars/Forward.h"

class BeltGeneratorData;
class BeltGroupDisplayController_R39;
class BeltItem_R39;
class Image;
class Text;
class UITweenController;
class WrestlerTileScript;

ENUM(BeltDisplayType, Full = 0, Reinforce, GrabbagRevealAnim, GachaRevealAnim, Unknown)

// The tile of a belt, or of a reward that brings a random one: its places for runes, who may wear it, and who does.
class BeltItemDisplayController_R39 : public Component {
    COMPONENT(BeltItemDisplayController_R39, Component)
public:
    // With a superstar the tile tells whether he can wear it, otherwise whether anybody can.
    void Populate(const Ptr<BeltItem_R39>& belt, Callback<> onClick, const std::string& amount = {},
        BeltDisplayType displayType = BeltDisplayType::Unknown, const Ptr<WrestlerItem>& forWhom = nullptr);
    void PopulateGenerator(const Ptr<BeltGeneratorData>& generator, Callback<> onClick, bool showRarity = true);
    void OnClickTile();
    void SetAmountText(const std::string& amount);
    void SetActiveMailIcons(bool shown);
    void OnShowBeltPopupDetails();

    void SpecialSetupForGrabbag() {} // its effects need none
    void PlayRevealAnim(Callback<> done);
    void ResetVFXState();

    Callback<Ref<WrestlerTileScript>> onClickWearer;

    bool isOneOfMany = false; // its reveal then doesn't tell that it went to the mail

    // Parts of the template
    Ref<Image> beltIcon, rarityFrame, beltBonusIcon;
    Ref<Image> rarityGlow;                                     // behind epic belts and better ones
    List<Ref<Image>> slots;                                    // by their numbers
    List<Ref<BeltGroupDisplayController_R39>> conditionGroups; // of those who may wear it
    List<Ref<Image>> beltSetBonus;                             // one for each time that a set is complete
    Color lockedSlotColor, emptySlotColor, filledSlotColor;
    Ref<Text> rarityValueText, starText, conditionText, amountText;
    Ref<SceneObject> starGroup, awardInMailContainer, ssAvatar, plusIcon, grayscaleImage, mBadge;
    Ref<WrestlerTileScript> wrestlerItemTemplate;
    Ref<UITweenController> revealTween;

private:
    void ShowGroups(const List<std::string>& groups);
    void ShowRarity(const std::string& name, const Color& color, int stars);
    void ShowSlots(const BeltItem_R39* belt);
    void ShowSets(const BeltItem_R39* belt);
    void ShowWearer(const Ptr<BeltItem_R39>& belt, const Ptr<WrestlerItem>& forWhom);

    Ptr<BeltItem_R39> cachedBeltItem;
    BeltDisplayType cachedBeltDisplayType = BeltDisplayType::Unknown;
    Ref<WrestlerTileScript> wrestlerTile;
    Callback<> mClickAction;
    TileReveal m_reveal;
};
