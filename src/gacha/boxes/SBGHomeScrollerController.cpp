/*
 * Builds and shows the list of a social box: the top area, then for each tier a bar followed by
 * its rows of prizes. AddTier makes the rows, and the recycling list asks back for sizes and cells
 * by place in _data. Filtering and sorting rearrange _data, number the bars again and reload. The
 * same class loads prize pictures, keeping their textures and the loads under way so that a reused
 * image can drop its old one.
 */
#include "gacha/boxes/SBGHomeScrollerController.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "gacha/boxes/SBGHomeCells.h"
#include "gacha/boxes/SBGHomeData.h"
#include "gacha/boxes/SBGMainController.h"
#include "items/InventoryItem.h"

DESCRIBE(SBGHomeScrollerController) { FIELDS(_sbgMain, scroller, topAreaCellPrefab, tierBarCellPrefab, itemRowCellPrefab, sprHiddenIcon) }

// Makes this object the one that the list asks for cell sizes and cells.
void SBGHomeScrollerController::OnCreated() { scroller->source = this; }
void SBGHomeScrollerController::OnEnabled()
{
    Follow(this, SBGMainController::OnSetFilterType, &SBGHomeScrollerController::OnSetFilterType);
}

// ---- Rows

void SBGHomeScrollerController::Clear()
{
    _data.clear();
    // The kept full list must go as well, or choosing a filter later would bring back rows of the
    // old box.
    _cachedDataForFilter.clear();
}

void SBGHomeScrollerController::AddTier(int tier, const List<int>& items)
{
    const auto bar = New<SBGTierData>();
    bar->tierIndex = tier;
    // Counts the bars already in the list, so it has to run before this one is added: the first
    // bar gets 0.
    bar->groupIndex = int(std::ranges::count_if(_data, [](const Ptr<SBGHomeData>& row) { return bool(As<SBGTierData>(row)); }));
    bar->sectionTitle = ZQXLocalization::Fill("!!R32_SBG_TIER", tier);
    bar->sbgMain = _sbgMain;
    AddData(bar);

    Ptr<SBGTierItemsBlockData> block;
    for (const int item : items) {
        // Six prizes make two rows, of four and two. The row goes into the list while empty and is
        // filled afterwards through the shared pointer.
        if (!block || block->rewards.Count() == SBGTierItemsBlockData::kPlaces) {
            // Full rows already made for this tier: 0 at the first prize, 4 / 4 = 1 at the fifth.
            const int rowsBefore = bar->_cachedRewardTiles.Count() / SBGTierItemsBlockData::kPlaces;
            block = New<SBGTierItemsBlockData>();
            block->tierIndex = tier;
            block->groupIndex = rowsBefore;
            block->sbgMain = _sbgMain;
            AddData(block);
        }
        const auto reward = New<SBGTierRewardData>(_sbgMain, item);
        block->rewards.Add(item);
        block->rewardsData.Add(reward);
        // The bar shares the reward objects with the rows, so its sums and the tiles speak of the
        // same prizes.
        bar->_cachedRewardTiles.Add(reward);
    }
}

void SBGHomeScrollerController::AddData(const Ptr<SBGHomeData>& row, bool reload)
{
    // The top area always takes place 0; filtering and sorting rely on it.
    if (_data.empty()) _data.Add(New<SBGMainTopAreaData>(_sbgMain));
    _data.Add(row);
    if (reload) ReloadData();
}

void SBGHomeScrollerController::ReloadData()
{
    // Which row is last changes with filter and order, so the mark is set again before the cells
    // are built from it.
    for (const Ptr<SBGHomeData>& row : _data)
        if (const auto block = As<SBGTierItemsBlockData>(row)) block->isLastGroupReward = row == _data.back();
    scroller->Reload();
}
void SBGHomeScrollerController::ReloadInPlace() { scroller->ReloadInPlace(); }

bool SBGHomeScrollerController::IsBelowView(int item) const
{
    const List<Ref<RecyclingCell>> seen = scroller->GetActiveCells();
    // Starts after the last active cell, taken as the lowest: if that shows row 5, the search
    // begins at 6. With no active cells it begins at 0. Only rows that pass the present filter are
    // searched.
    for (int row = seen.empty() ? 0 : seen.back()->dataIndex + 1; row < _data.Count(); ++row)
        if (const auto block = As<SBGTierItemsBlockData>(_data[size_t(row)]); block && block->rewards.Contains(item)) return true;
    return false;
}

float SBGHomeScrollerController::GetCellViewSize(RecyclingList&, int dataIndex)
{
    const Ptr<SBGHomeData>& row = _data[size_t(dataIndex)];
    // Heights before scaling: 45 for a bar, 170 for prizes, 248 for the top area, and 90 for a row
    // of no known kind.
    const float size = As<SBGTierData>(row) ? 45 : As<SBGTierItemsBlockData>(row) ? 170 : As<SBGMainTopAreaData>(row) ? 248 : 90;
    return size * SBGMainController::kUnit;
}

Ref<RecyclingCell> SBGHomeScrollerController::GetCellView(RecyclingList& list, int dataIndex, int)
{
    const Ptr<SBGHomeData>& row = _data[size_t(dataIndex)];
    const auto bar = As<SBGTierData>(row);
    const bool isTop = bool(As<SBGMainTopAreaData>(row));
    // The prefab must match the row's type, because SetData casts the row without a check.
    const Ref<SceneObject>& pattern = isTop ? topAreaCellPrefab : bar ? tierBarCellPrefab : itemRowCellPrefab;
    const auto cell = As<CellViewSBGHome>(list.GetCell(pattern->GetComponent<RecyclingCell>()));
    cell->GetObject().SetName(isTop ? "[SBGMainTop]" : bar ? "[TierBar] " + std::to_string(bar->tierIndex) : "[TierItemBlock]");
    cell->SetData(row);
    return cell;
}

// ---- What is left

int SBGHomeScrollerController::Sum(int (SBGTierData::*count)() const) const
{
    int sum = 0;
    // Goes over AllRows rather than _data, which a filter may have cut down to one tier. The
    // totals therefore cover the whole box.
    for (const Ptr<SBGHomeData>& row : AllRows())
        if (const auto bar = As<SBGTierData>(row)) sum += (bar.get()->*count)();
    return sum;
}
int SBGHomeScrollerController::TotalRemainingRewardCount() const { return Sum(&SBGTierData::RemainingCountOnGrid); }
int SBGHomeScrollerController::TotalOriginalRewardCount() const { return Sum(&SBGTierData::OriginalCountOnGrid); }
int SBGHomeScrollerController::TotalRemainingUnlockedRewardCount() const { return Sum(&SBGTierData::RemainingUnlockedCountOnGrid); }

int SBGHomeScrollerController::RemainingCountOnGrid(int tier) const
{
    for (const Ptr<SBGHomeData>& row : AllRows())
        if (const auto bar = As<SBGTierData>(row); bar && bar->tierIndex == tier) return bar->RemainingCountOnGrid();
    // A tier without a bar has nothing left.
    return 0;
}

// ---- One tier, or the last one first

void SBGHomeScrollerController::NumberBars(const Rows& rows)
{
    // Only bars are numbered here. The groupIndex of a row of prizes is its place within its tier,
    // which neither filtering nor sorting changes.
    int place = 0;
    for (const Ptr<SBGHomeData>& row : rows)
        if (const auto bar = As<SBGTierData>(row)) bar->groupIndex = place++;
}

void SBGHomeScrollerController::OnSetFilterType(int filter)
{
    if (_data.empty()) return;
    // The full list is kept at the first filter only. Going from tier 2 to tier 3 then picks from
    // all rows, not from those of tier 2.
    if (filter != 0 && _cachedDataForFilter.empty()) _cachedDataForFilter = _data;
    if (filter == 0) _data = AllRows();
    else {
        // The top area stays whatever the filter is; a tier that does not exist leaves it alone in
        // the list.
        _data = {_cachedDataForFilter.front()};
        bool isWanted = false;
        for (const Ptr<SBGHomeData>& row : _cachedDataForFilter) {
            // A bar decides for itself and for the rows after it, up to the next bar.
            if (const auto bar = As<SBGTierData>(row)) isWanted = bar->tierIndex == filter;
            if (isWanted) _data.Add(row);
        }
    }
    NumberBars(_data);
    ReloadData();
}

void SBGHomeScrollerController::SortTier(bool ascending)
{
    // With nothing but the top area there is nothing to sort.
    if (_data.Count() < 2) return;
    Map<int, Rows> tiers;
    List<int> order;
    int tier = 0;
    // Cuts the list into one group per tier, each with its bar first, so that whole groups can
    // move while their rows keep their order. Tiers 1, 2, 3 sorted downwards become top area, 3,
    // 2, 1.
    for (const Ptr<SBGHomeData>& row : _data) {
        if (const auto bar = As<SBGTierData>(row)) tier = bar->tierIndex;
        if (row == _data.front()) continue;
        if (!tiers.Contains(tier)) order.Add(tier);
        tiers.Make(tier).Add(row);
    }
    std::ranges::sort(order);
    if (!ascending) std::ranges::reverse(order);
    // Only the top area stays; the groups still hold the other rows, which are then put back in
    // the new order.
    _data.resize(1);
    for (const int next : order) _data.AddAll(tiers[next]);
    NumberBars(_data);
    ReloadData();
}

// ---- Pictures

void SBGHomeScrollerController::StopLoad(const Ref<Image>& image)
{
    const int load = m_loads.Get(image.get());
    // Only numbers above 0 are stored, so 0 means that no load is under way for this image.
    if (load == 0) return;
    m_loads.Remove(image.get());
    ZQXResourceManager::StopLoadResourceCoroutine(load);
    ZQXResourceManager::RemoveOdlLoadingIcon(image);
    image->SetComponentEnabled(true); // off while it was loading
}

void SBGHomeScrollerController::LoadRewardSprite(const Ptr<InventoryItem>& item, const Ref<Image>& image, Done done, bool isHidden)
{
    // No item becomes an empty path, which ends in a plain call of done.
    LoadRewardSprite(item ? item->GetItemTexturePath() : "", image, std::move(done), isHidden);
}

void SBGHomeScrollerController::LoadRewardSprite(const std::string& texturePath, const Ref<Image>& image, Done done, bool isHidden)
{
    // The caller may wait for done, so it is called even when there is nothing to load.
    if (texturePath.empty() || !image) return done();
    // A reused tile may still be loading its former prize. That load must stop before any of the
    // ways below sets a picture, or it could later replace the new one.
    StopLoad(image);
    if (isHidden) {
        image->SetSprite(sprHiddenIcon);
        return done();
    }
    if (const Ptr<Texture>* known = cacheSpriteRewards.Find(texturePath)) {
        // The texture is shared, but each image gets a sprite of its own.
        image->SetSprite(New<Sprite>(*known));
        return done();
    }
    const auto keep = Bind(this, [texturePath, image, done](SBGHomeScrollerController& self, const Ptr<Texture>& texture) {
        // The load is over, so a later StopLoad must not find its number.
        self.m_loads.Remove(image.get());
        // A failed load brings no texture and is not kept, so the next request tries again; done
        // is called either way.
        if (texture && !self.cacheSpriteRewards.Contains(texturePath)) self.cacheSpriteRewards.Set(texturePath, texture);
        done();
    });
    const int load = ZQXResourceManager::LoadOnDemandLooseTextureToImage(texturePath, image, keep);
    if (load > 0) m_loads.Set(image.get(), load);
}
