#pragma once
#include "engine/core/List.h"
#include "engine/ui/RecyclingList.h"

class Image;
class SBGHomeData;
class SBGMainTopAreaController;
class SBGMainTopAreaData;
class SBGRewardTileScript;
class SBGTierData;
class SBGTierItemsBlockData;
class Sprite;
class ZQXText;

// The cells in which a social box shows its rows.
class CellViewSBGHome : public RecyclingCell {
    COMPONENT(CellViewSBGHome, RecyclingCell)
public:
    virtual void SetData(const Ptr<SBGHomeData>& row) { _data = row; }
    void RefreshCellView() override;

    Ptr<SBGHomeData> _data;
};

class CellViewTopMainArea : public CellViewSBGHome {
    COMPONENT(CellViewTopMainArea, CellViewSBGHome)
public:
    void SetData(const Ptr<SBGHomeData>& row) override;

    Ref<SBGMainTopAreaController> sbgTopMainController;
    Ptr<SBGMainTopAreaData> _sbgTopMainData;
};

// The bar of a tier, with what is left in it.
class SBGRewardSection : public Component {
    COMPONENT(SBGRewardSection, Component)
public:
    void Populate(const SBGTierData& tier);

    Ref<ZQXText> sectionTitle, boostText;
    Ref<Image> sectionBG;
    List<Ptr<Sprite>> sectionBgSprites; // by tier; the last one also of all further ones
    Ref<Image> topBarGlow;
};

class CellViewTierData : public CellViewSBGHome {
    COMPONENT(CellViewTierData, CellViewSBGHome)
public:
    void SetData(const Ptr<SBGHomeData>& row) override;

    Ref<SBGRewardSection> sectionController;
    Ptr<SBGTierData> _sbgTierData;
};

class CellViewSBGGroupRewards : public CellViewSBGHome {
    COMPONENT(CellViewSBGGroupRewards, CellViewSBGHome)
public:
    void SetData(const Ptr<SBGHomeData>& row) override;

    List<Ref<SBGRewardTileScript>> listReward;
    Ref<Image> sectionBG;
    List<Ptr<Sprite>> sectionBgSprites;
    Ref<SceneObject> botBarGlow; // below the last row
    Ptr<SBGTierItemsBlockData> _sbgTierItemsBlockData;
};
