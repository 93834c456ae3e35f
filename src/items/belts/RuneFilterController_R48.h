#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "items/belts/RuneFilterManager_R48.h"
#include "ui/stack/UIScreen.h"

class Button;
class Image;
class RuneInventoryScreen_R39;
class Sprite;
class Text;

// One thing to look for, on or off.
class RuneFilter_StatItem_R48 : public Component {
    COMPONENT(RuneFilter_StatItem_R48, Component)
public:
    void Populate(const Ptr<Sprite>& picture, const std::string& title, Callback<bool> onClick); // a picture, a title or both
    void OnClick();
    void SetState(bool active);

    Ref<Image> background, icon;
    Ref<Text> textTitle;
    Color activeColor{1, 1, 1, 1}, inactiveColor{1, 1, 1, 0.55f};
    Color activeGround{1, 1, 1, 1}, inactiveGround{1, 1, 1, 1};

private:
    bool isActive = false;
    Callback<bool> onClick;
};

// Finds buff runes by what they do, to look at them or to sell them all. Pushed as "frontEnd_medalFilter_r48" by the inventory.
class RuneFilterController_R48 : public UIScreen {
    COMPONENT(RuneFilterController_R48, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickApplyFilter();
    void OnClickSellAll();
    void ClearAll();
    void OnClickInfo(int place); // explains one of the groups

    List<Ref<SceneObject>> grids; // by RuneFilterManager_R48::Kind
    Ref<SceneObject> itemTemplate;
    List<Ref<SceneObject>> infoButtons;
    Ref<Text> txtResultNumber;
    Ref<Button> btnSellAll, btnApplyFilter;

private:
    using Manager = RuneFilterManager_R48;
    struct Item {
        Ref<RuneFilter_StatItem_R48> tile;
        Manager::Kind kind;
        int bit;
    };
    void Add(Manager::Kind kind, int bit, const Ptr<Sprite>& picture, const std::string& title = {});
    void BuildItems();
    void UpdateUI();

    List<Item> m_items;
    Ref<RuneInventoryScreen_R39> runeInventoryScreen_R39;
    Ptr<Manager> runeFilterManager;
};
