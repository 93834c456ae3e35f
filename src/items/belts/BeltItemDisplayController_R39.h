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
class BeltSlotTileController_R39;
class Image;
class Sprite;
class Text;
class UITweenController;
class WrestlerTileScript;
enum class BeltRarity : int;

ENUM(BeltDisplayType, Full = 0, Reinforce, GrabbagRevealAnim, GachaRevealAnim, Unknown)

// The tile of a belt, or of a reward that brings a random one: its places for runes, who may wear it, and who does.
class BeltItemDisplayController_R39 : public Component {
    COMPONENT(BeltItemDisplayController_R39, Component)
public:
    // With a superstar the tile tells whether he can wear it, otherwise whether anybody can.
    void Populate(const Ptr<BeltItem_R39>& belt, Callback<> onClick, const std::string& amount = {},
        BeltDisplayType displayType = BeltDisplayType::Unknown, const Ptr<WrestlerItem>& forWhom = nullptr);
    void Populate(const Ptr<BeltItem_R39>& belt, BeltDisplayType displayType); // Reinforce: without its bonus
    void Populate();                                                           // blank
    void PopulateGenerator(const Ptr<BeltGeneratorData>& generator, Callback<> onClick, bool showRarity = true);
    void SetupBeltTileClickCallback(Callback<> onClick); // without one it cannot be tapped
    void OnClickTile();
    void SetAmountText(const std::string& amount);
    void SetActiveMailIcons(bool shown);
    void OnShowBeltPopupDetails();
    static bool IsEquipable(const BeltItem_R39& belt); // by some superstar of the player
    void ShowSSRestriction(const BeltItem_R39& belt);
    void ShowSSRestriction(int stars);
    void LoadSidePlate(int side);

    void SpecialSetupForGrabbag() {} // its effects are pictures, which stand in every layer
    void PlayRevealAnim(Callback<> done);
    void ResetVFXState();

    Callback<Ref<WrestlerTileScript>> onClickWearer;
    Callback<int> onRuneClicked; // for the panel of a superstar's belt, whose places can be tapped

    bool isOneOfMany = false; // its reveal then doesn't tell that it went to the mail

    // Parts of the template. Lists of places are in the order of their numbers, and those of rarities begin with the lowest.
    Ref<Image> beltIcon, rarityFrame, beltBonusIcon, rarityGlow;
    Ref<BeltGroupDisplayController_R39> conditionMainEra;        // the era whose superstars may wear it
    List<Ref<BeltGroupDisplayController_R39>> conditionEraGroup; // other groups, side by side
    List<Ref<Image>> beltSideConditionBG;                        // behind each of those
    Ref<Text> conditionText;                                     // who may, in words
    Ref<BeltSlotTileController_R39> pfbBeltSlotTile;
    List<Ref<SceneObject>> objSlotSpawn, mBadgesStrapSlot;
    List<Ref<Image>> beltSetBonus; // one for each time that a set is complete
    Ref<Text> amountText, rarityMin, rarityMax, rarityValueText;
    Ref<SceneObject> rarityRangeContainer, rarityContainer; // of a reward that brings one of several, and of one that is certain
    Ref<Image> rarityMinImage, rarityMaxImage, rarityExactImage;
    List<Ptr<Sprite>> slotSprites; // of rarities
    Ptr<Sprite> randomBeltRaritySprite, randomBeltBonusSprite;
    Ref<Image> imgStar;
    Ref<Text> starText;
    Ref<SceneObject> starGroup; // both
    Ref<SceneObject> awardInMailContainer, mBadge;
    Ref<SceneObject> ssAvatar, plusIcon, grayscaleImage, FX_EquipableGlow;
    Ref<WrestlerTileScript> wrestlerItemTemplate;
    // Of the reveal
    Ref<SceneObject> beltMainObject, slotContainerFXObject, auraBeltFXObject, blackBeltFXObject, mainBeltFXObject;
    List<Ref<SceneObject>> subBeltFXObjects;
    List<Ref<UITweenController>> revealAnimControllers; // by rarity

private:
    void ResetGroups();
    void ShowGroup(const std::string& id, BeltRarity rarity, size_t& side);
    void ShowRandomGroup(const std::string& kind, size_t& side);
    void ShowSlots(const BeltItem_R39& belt);
    void ShowSets(const BeltItem_R39& belt);
    void ShowBonus(const std::string& texture);
    void ShowWearer(const BeltItem_R39& belt, const Ptr<WrestlerItem>& forWhom);
    void ShowRarities(const List<std::string>& rarities, bool showRarity);
    void ShowRarity(BeltRarity rarity);
    bool IsRevealed() const;
    void SwitchEffects(bool on);

    Ptr<BeltItem_R39> cachedBeltItem;
    BeltDisplayType cachedBeltDisplayType = BeltDisplayType::Unknown;
    Ref<WrestlerTileScript> wrestlerTile;
    Callback<> mClickAction;
    TileReveal m_reveal;
};
