#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class BeltGeneratorData;
class BeltItemDisplayController_R39;
class BeltRarityData;
class BeltRuneDetailPopup_R39;
class Image;
class InventoryItem;
class RectTransform;
class RewardEntry;
class RuneTileScript_R39;
class Sprite;
class Text;

// What one line tells about a belt or rune.
enum class BeltRuneDetailTileType {
    None,
    BuffRuneGenPrimaryEffect,
    BuffRuneGenRarity,
    BuffRuneGenRuneStar,
    BuffRuneGenRuneSet,
    BuffRunePrimaryEffect,
    BuffRuneRarity,
    BuffRuneStar,
    BuffRuneSet,
    BeltGenBonus,
    BeltGenRarity,
    BeltGenSlot,
    BeltGenGroup,
    BeltBonus,
    BeltRarity,
    BeltSlot,
    BeltGroup,
    SkillRuneDesc,
};

// One of several ways in which a reward may turn out.
struct BeltRuneWay {
    std::string text;
    std::string icon{}; // a picture's path
};

struct BeltRuneFact {
    BeltRuneDetailTileType type = BeltRuneDetailTileType::None;
    std::string left{}, right{}, icon{};
    std::string from{}, to{};            // stars or places
    Ptr<BeltRarityData> least{}, most{}; // that have so many places
    List<BeltRuneWay> ways{};            // named on a tap
    Ptr<BeltGeneratorData> wearers{};    // who may wear its belts, in lines of their own
};

// One line about a belt or rune.
class BeltRuneDetailTile_R39 : public Component {
    COMPONENT(BeltRuneDetailTile_R39, Component)
public:
    using TileType = BeltRuneDetailTileType;
    void Populate(const BeltRuneFact& fact, const Ref<BeltRuneDetailPopup_R39>& popup);
    void OnClickTooltip();
    void OnClickRequirement(const List<std::string>& requirements, const Ref<SceneObject>& anchor);

    Ref<Image> mIconLeft, mBackgroundImg;
    Ref<Text> mDescLeftLbl, mDescRightLbl;
    Ref<SceneObject> mTooltipGO;
    Ref<SceneObject> mStarGO, mStarSeparateGO; // from which to which number
    Ref<Text> mStarFromLbl, mStarToLbl;
    Ref<Image> mStarFromImg, mStarToImg;          // before the numbers of places
    List<Ptr<Sprite>> mBeltSlotBackgroundSprites; // by rarity
    Ptr<Sprite> mBeltBonusRandomSprite;
    Ptr<Sprite> mBlueBackgroundSprite, mGreyBackgroundSprite; // of what is open, and of what is certain
    Ref<SceneObject> newGroupRequire, newGroupRequireTile;

private:
    void ShowRequirements(const Ptr<BeltGeneratorData>& generator);

    Ref<BeltRuneDetailPopup_R39> mScreen;
    BeltRuneFact m_fact;
};

class BeltRuneDetailTooltipTile_R39 : public Component {
    COMPONENT(BeltRuneDetailTooltipTile_R39, Component)
public:
    void Populate(const BeltRuneWay& way);
    Ref<Image> mIcon;
    Ref<Text> mDescLbl;
};

// Tells all about a belt or a rune: one that somebody owns, or what a reward may turn into.
class BeltRuneDetailPopup_R39 : public UIScreen {
    COMPONENT(BeltRuneDetailPopup_R39, UIScreen)
public:
    static void OpenBeltRuneDetailPopup(const Ptr<RewardEntry>& reward);
    static void OpenBeltRuneDetailPopup(const Ptr<InventoryItem>& item);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickTooltip(BeltRuneDetailTileType type, const Ref<SceneObject>& anchor, const List<BeltRuneWay>& ways);
    void HideTooltip();

    Ref<Text> mTitle, mTooltipTitle;
    Ref<BeltItemDisplayController_R39> beltTile;
    Ref<RuneTileScript_R39> runeTile;
    Ref<SceneObject> mContainer, mTileSmallTemplate;
    Ref<SceneObject> tooltip, mTooltipTemplate; // what lies over the lines, and its rows
    Ref<RectTransform> mTooltipContainer;

private:
    void ShowTile(const InventoryItem& item);
    Routine RebuildLayoutTooltipAndUpdatePos(Ref<SceneObject> anchor);

    Ptr<RewardEntry> mReward;
};
