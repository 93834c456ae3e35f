#pragma once
#include "engine/core/List.h"
#include "items/belts/BeltInventoryRows.h"

class BeltItem_R39;
class Image;
class LayoutElement;
class MultiViewScrollerController;
class RosterSuperStarBeltController;
class Text;
class UITweenController;

// ---- What the list is made of

class SSRosterBeltStatsTitleData : public BeltInventoryScrollerData {
public:
    std::string GetPrefabName() const override { return "frontEnd_belt_stats_title"; }
    std::string title;
};
class SSRosterBeltStatsLineData : public BeltInventoryScrollerData {
public:
    std::string GetPrefabName() const override { return "frontEnd_belt_stats_line"; }
};
class SSRosterBeltStatsEffectData : public BeltInventoryScrollerData {
public:
    std::string GetPrefabName() const override { return "frontEnd_belt_stats_effect"; }
    std::string effectDesc, effectIcon; // a picture's path; may be empty
};

class CellviewRosterSuperStarBeltStatsTitle : public Component {
    COMPONENT(CellviewRosterSuperStarBeltStatsTitle, Component)
public:
    void SetData(const SSRosterBeltStatsTitleData& row);
    Ref<Text> title;
};
class CellviewRosterSuperStarBeltEffect : public Component {
    COMPONENT(CellviewRosterSuperStarBeltEffect, Component)
public:
    void SetData(const SSRosterBeltStatsEffectData& row);
    Ref<Text> desc;
    Ref<Image> icon;
};

// Every single thing that the belt of a superstar does, by where it comes from. It slides in over the belt.
class RosterSuperStarBeltStatsController : public Component {
    COMPONENT(RosterSuperStarBeltStatsController, Component)
public:
    void OnChangeBeltStatsStateClicked(); // shows or hides it
    void Hide();
    void OnDisabled() override { Hide(); }

    Ref<MultiViewScrollerController> scroller;
    Ref<RosterSuperStarBeltController> superStarBeltController;
    Ref<LayoutElement> rootRect;
    Ref<SceneObject> iconBtnStats;
    Ref<Text> lblBtnStats;
    Ref<UITweenController> tweenShowStats, tweenHideStats;

private:
    using Rows = List<Ptr<ScrollerDataBase>>;
    void Populate(const BeltItem_R39& belt);
    void AddTitle(const std::string& title);
    void AddTitleKey(std::string_view key);
    void AddLine();
    void AddEffect(Rows& rows, const std::string& desc, const std::string& icon = {});
    bool AddBeltBonuses(const BeltItem_R39& belt);
    void AddRunes(const BeltItem_R39& belt, bool hasBeltBonuses);
    void Show(bool shown);

    Rows data;
    int totalEffect = 0;
    bool isStatsShown = false;
};
