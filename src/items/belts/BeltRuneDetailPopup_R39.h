#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class BeltItem_R39;
class BeltItemDisplayController_R39;
class Image;
class InventoryItem;
class RewardEntry;
class RuneTileScript_R39;
class Text;

// One line about a belt or rune. What may turn out in several ways names them on a tap.
struct BeltRuneFact {
    std::string left, right;
    std::string icon;             // a picture's path
    List<std::string> possible{}; // its ways
    std::string title{};          // over those
};
class BeltRuneDetailTile_R39 : public Component {
    COMPONENT(BeltRuneDetailTile_R39, Component)
public:
    void Populate(const BeltRuneFact& fact);
    void OnClickTooltip();

    Ref<Image> mIconLeft;
    Ref<Text> mDescLeftLbl, mDescRightLbl;
    Ref<SceneObject> mTooltipGO;

private:
    std::string m_title;
    List<std::string> m_possible;
};

// Tells all about a belt or a rune: one that somebody owns, or what a reward may turn into.
class BeltRuneDetailPopup_R39 : public UIScreen {
    COMPONENT(BeltRuneDetailPopup_R39, UIScreen)
public:
    static void OpenBeltRuneDetailPopup(const Ptr<RewardEntry>& reward);
    static void OpenBeltRuneDetailPopup(const Ptr<InventoryItem>& item);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

    Ref<Text> mTitle;
    Ref<BeltItemDisplayController_R39> beltTile;
    Ref<RuneTileScript_R39> runeTile;
    Ref<SceneObject> mContainer, mTileTemplate;

private:
    void ShowTile(const InventoryItem& item);
};
