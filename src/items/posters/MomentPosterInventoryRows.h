#pragma once
#include "engine/core/Callback.h"
#include "ui/lists/MultiViewScrollerController.h"

class MomentPosterInventoryController_R57;
class MomentPosterItem;
class MomentPosterTileScript_R57;
class Text;

// ---- What the list of moment posters is made of

class MomentPosterInventoryScrollerData : public MultiViewScrollerData {};

class MomentPosterTitleSectionData : public MomentPosterInventoryScrollerData {
public:
    std::string GetPrefabName() const override { return "momentPoster_inventory_title"; }
    std::string title;
};

class MomentPosterSubTitleSectionData : public MomentPosterInventoryScrollerData {
public:
    std::string GetPrefabName() const override { return "momentPoster_inventory_subtitle"; }
    std::string title;
};

// Two posters side by side.
class MomentPosterItemsScrollerData : public MomentPosterInventoryScrollerData {
public:
    static constexpr int kPosters = 2;
    std::string GetPrefabName() const override { return "momentPoster_inventory_row"; }
    List<Ptr<MomentPosterItem>> posterItems;
};

// ---- Their cells

class CellViewMomentPosterInventoryScroller : public Component {
    COMPONENT(CellViewMomentPosterInventoryScroller, Component)
public:
    virtual void SetData(const Ptr<MomentPosterInventoryScrollerData>& entry, const Ref<MomentPosterInventoryController_R57>& tab) = 0;
};

class CellViewMomentPosterTitleSection_R57 : public CellViewMomentPosterInventoryScroller {
    COMPONENT(CellViewMomentPosterTitleSection_R57, CellViewMomentPosterInventoryScroller)
public:
    void SetData(const Ptr<MomentPosterInventoryScrollerData>& entry, const Ref<MomentPosterInventoryController_R57>&) override;
    Ref<Text> title;
};

class CellViewMomentPosterSubTitleSection_R57 : public CellViewMomentPosterInventoryScroller {
    COMPONENT(CellViewMomentPosterSubTitleSection_R57, CellViewMomentPosterInventoryScroller)
public:
    void SetData(const Ptr<MomentPosterInventoryScrollerData>& entry, const Ref<MomentPosterInventoryController_R57>&) override;
    Ref<Text> title;
};

class CellViewMomentPosterGroupInventory_R57 : public CellViewMomentPosterInventoryScroller {
    COMPONENT(CellViewMomentPosterGroupInventory_R57, CellViewMomentPosterInventoryScroller)
public:
    void SetData(const Ptr<MomentPosterInventoryScrollerData>& entry, const Ref<MomentPosterInventoryController_R57>& tab) override;
    List<Ref<MomentPosterTileScript_R57>> tiles;
    Ref<SceneObject> about; // beside a poster that stands alone
    Ref<Text> aboutName, aboutWords;
};
