#include "gacha/boxes/progress/SBGLevelRows.h"

#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/boxes/SBGProgressLevelItemEntry.h"
#include "gacha/boxes/SBGSegmentData.h"
#include "ui/TemplateParts.h"

DESCRIBE(CellViewSBGLevelDetailData) { FIELDS(itemEntry) }
DESCRIBE(SBGLevelHeader) { FIELDS(lbLevel) }
DESCRIBE(SBGProgressLevelEntry) { FIELDS(sprPassedLevel, sprCurrentLevel, sprNotPassLevel, Background, rectContent, rectBackground) }
DESCRIBE(SBGProgressLevelUpBonusEntry) { FIELDS(objLevel1Desc, listRewarded, objClaimed, objLblClaimed) }
DESCRIBE(CellViewSBGLevelData) { FIELDS(detailScroller, detailCellViewPrefab, entryUI, tileSize) }
DESCRIBE(SBGLevelRows) { FIELDS(masterScroller, masterCellViewPrefab, rowHeight) }
DESCRIBE(SBGLevelDataInfoController) {}
DESCRIBE(SBGLevelUpBonusesController) {}

static const SBGEventDetailsDataResponse& Box() { return *SBGManager::Instance()->selectedSBGEvent; }

// ---- The rows

void SBGLevelRows::OnFirstFrame()
{
    masterScroller->source = this;
    const Ptr<SBGSegmentData>& segment = Box().segmentData;
    for (int level = 1; segment && level <= segment->LevelPointReq.Count(); level++)
        _data.Add(New<SBGLevelDataComponents>(SBGLevelDataComponents{level, TilesOf(level, *segment)}));
    masterScroller->Reload();
}

Ref<RecyclingCell> SBGLevelRows::GetCellView(RecyclingList& list, int dataIndex, int)
{
    const Ref<CellViewSBGLevelData> cell = As<CellViewSBGLevelData>(list.GetCell(masterCellViewPrefab));
    cell->SetData(_data[size_t(dataIndex)]);
    return cell;
}

List<SBGLevelDetailData> SBGLevelDataInfoController::TilesOf(int level, const SBGSegmentData& segment) const
{
    const SBGManager& boxes = *SBGManager::Instance();
    List<SBGLevelDetailData> tiles;
    for (const int item : boxes.ListItemsByLevel.Get(level)) tiles.Add({boxes.selectedWeightTable->ItemsID[size_t(item)], item});
    for (const std::string& boost : segment.GetBoostsOfLevel(level)) tiles.Add({boost});
    return tiles;
}

List<SBGLevelDetailData> SBGLevelUpBonusesController::TilesOf(int level, const SBGSegmentData& segment) const
{
    List<SBGLevelDetailData> tiles;
    for (const std::string& bonus : segment.GetBonusOfLevel(level)) {
        const List<std::string> parts = Split(bonus, ':');
        int amount = 1;
        if (parts.size() > 1 && !TryParseNumber(parts[1], amount)) amount = 0;
        tiles.Add({parts[0], -1, amount});
    }
    return tiles;
}

// ---- A row

void CellViewSBGLevelData::OnCreated() { detailScroller->scrolled += Bind(this, &CellViewSBGLevelData::ScrollerScrolled); }

void CellViewSBGLevelData::SetData(const Ptr<SBGLevelDataComponents>& row)
{
    detailScroller->source = this;
    _data = row;
    reloadDataNextFrame = true;
}

void CellViewSBGLevelData::OnFrame()
{
    if (!std::exchange(reloadDataNextFrame, false)) return;
    detailScroller->ReloadAt(_data->normalizedScrollPosition);
    entryUI->Populate(*_data);
}

void CellViewSBGLevelData::ScrollerScrolled(RecyclingList&, Vector2 normalized, float)
{
    if (_data && !reloadDataNextFrame) _data->normalizedScrollPosition = normalized.x;
}

int CellViewSBGLevelData::GetNumberOfCells(RecyclingList&) { return _data ? _data->childData.Count() : 0; }

Ref<RecyclingCell> CellViewSBGLevelData::GetCellView(RecyclingList& list, int dataIndex, int)
{
    const Ref<CellViewSBGLevelDetailData> cell = As<CellViewSBGLevelDetailData>(list.GetCell(detailCellViewPrefab));
    cell->SetData(_data->childData[size_t(dataIndex)]);
    return cell;
}

void CellViewSBGLevelDetailData::SetData(const SBGLevelDetailData& tile)
{
    if (tile.amount >= 0) itemEntry->Populate(tile.id, tile.amount);
    else itemEntry->Populate(tile.id, /*isClaimed=*/false, tile.itemIndex);
}

// ---- Its heading

void SBGProgressLevelEntry::Populate(const SBGLevelDataComponents& row)
{
    constexpr float kInset = 30, kInsetOfCurrent = 20, kBelowTiles = 10;
    const int current = Box().CurrentLevel;
    Background->SetSprite(row.level < current ? sprPassedLevel : row.level == current ? sprCurrentLevel : sprNotPassLevel);
    const float inset = row.level == current ? kInsetOfCurrent : kInset;
    rectContent->SetOffsets({inset, kBelowTiles}, {-inset, 0});
    rectBackground->SetOffsets({inset, 0}, {-inset, 0});
    Write(lbLevel, ZQXLocalization::Fill("!!R29_LEVEL", row.level) + " " +
                       ZQXLocalization::Get(row.level > current ? "!!R32_SBG_UNLOCKS" : "!!R32_SBG_UNLOCKED"));
}

void SBGProgressLevelUpBonusEntry::Populate(const SBGLevelDataComponents& row)
{
    const int claimed = Box().lastLevelBonusClaimed;
    const bool isFirst = row.level == 1; // at which every box begins
    Write(lbLevel, ZQXLocalization::Fill("!!R29_LEVEL", row.level));
    Switch(objLevel1Desc, isFirst);
    Switch(listRewarded, !isFirst);
    Switch(objLblClaimed, !isFirst);
    Switch(objClaimed, claimed >= row.level && claimed > 1);
}
