#pragma once
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"
#include "engine/ui/RecyclingList.h"

class AudioClip;
class Image;
class SBGProgressLevelItemEntry;
class SBGSegmentData;
class Sprite;
class Text;

// What a level of a social box brings, as a list of rows, each with a list of small tiles that scrolls by itself.

struct SBGLevelDetailData {
    std::string id;     // of an item or a boost
    int itemIndex = -1; // in the box; -1: a boost or a bonus
    int amount = -1;    // of a bonus
};
struct SBGLevelDataComponents {
    int level = 1;
    List<SBGLevelDetailData> childData;
    float normalizedScrollPosition = 0; // its tiles come back where the player left them
};

// A tile.
class CellViewSBGLevelDetailData : public RecyclingCell {
    COMPONENT(CellViewSBGLevelDetailData, RecyclingCell)
public:
    void SetData(const SBGLevelDetailData& tile);
    Ref<SBGProgressLevelItemEntry> itemEntry;
};

// What a row says about its level.
class SBGLevelHeader : public Component {
    COMPONENT(SBGLevelHeader, Component)
public:
    virtual void Populate(const SBGLevelDataComponents& row) {}
    Ref<Text> lbLevel;
};

// Prizes: whether the level is passed, the current one, or still to come.
class SBGProgressLevelEntry : public SBGLevelHeader {
    COMPONENT(SBGProgressLevelEntry, SBGLevelHeader)
public:
    void Populate(const SBGLevelDataComponents& row) override;

    Ptr<Sprite> sprPassedLevel, sprCurrentLevel, sprNotPassLevel;
    Ref<Image> Background;
    Ref<RectTransform> rectContent, rectBackground;
};

// Bonuses: whether they are claimed.
class SBGProgressLevelUpBonusEntry : public SBGLevelHeader {
    COMPONENT(SBGProgressLevelUpBonusEntry, SBGLevelHeader)
public:
    void Populate(const SBGLevelDataComponents& row) override;

    Ref<SceneObject> objLevel1Desc, listRewarded, objClaimed, objLblClaimed;
};

// A row.
class CellViewSBGLevelData : public RecyclingCell, public RecyclingListSource {
    COMPONENT(CellViewSBGLevelData, RecyclingCell)
public:
    void SetData(const Ptr<SBGLevelDataComponents>& row);
    int GetNumberOfCells(RecyclingList& list) override;
    float GetCellViewSize(RecyclingList& list, int dataIndex) override { return tileSize; }
    Ref<RecyclingCell> GetCellView(RecyclingList& list, int dataIndex, int cellIndex) override;
    void ScrollerScrolled(RecyclingList& list, Vector2 normalized, float position);

    void OnCreated() override;
    void OnFrame() override;

    Ref<RecyclingList> detailScroller;
    Ref<CellViewSBGLevelDetailData> detailCellViewPrefab;
    Ref<SBGLevelHeader> entryUI;
    float tileSize = 70;

private:
    Ptr<SBGLevelDataComponents> _data;
    bool reloadDataNextFrame = false; // the row must have its size first
};

// The rows of all levels of the open box.
class SBGLevelRows : public Component, public RecyclingListSource {
    COMPONENT(SBGLevelRows, Component)
public:
    int GetNumberOfCells(RecyclingList& list) override { return _data.Count(); }
    float GetCellViewSize(RecyclingList& list, int dataIndex) override { return rowHeight; }
    Ref<RecyclingCell> GetCellView(RecyclingList& list, int dataIndex, int cellIndex) override;

    void OnFirstFrame() override;

    Ref<RecyclingList> masterScroller;
    Ref<CellViewSBGLevelData> masterCellViewPrefab;
    float rowHeight = 150;

protected:
    virtual List<SBGLevelDetailData> TilesOf(int level, const SBGSegmentData& segment) const { return {}; }

private:
    List<Ptr<SBGLevelDataComponents>> _data;
};

// Which prizes come into the box at each level, and which boosts.
class SBGLevelDataInfoController : public SBGLevelRows {
    COMPONENT(SBGLevelDataInfoController, SBGLevelRows)
protected:
    List<SBGLevelDetailData> TilesOf(int level, const SBGSegmentData& segment) const override;
};

// What waits for each player at each level.
class SBGLevelUpBonusesController : public SBGLevelRows {
    COMPONENT(SBGLevelUpBonusesController, SBGLevelRows)
protected:
    List<SBGLevelDetailData> TilesOf(int level, const SBGSegmentData& segment) const override;
};
