#include "items/posters/BoostedWrestlerInventoryController_R57.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "engine/scene/Transform.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Text.h"
#include "superstars/model/WrestlerComparer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/lists/DropDownMenu.h"
#include "ui/TemplateParts.h"

DESCRIBE(CellViewBoostedWrestlerGroupInventory_R57) { FIELDS(BoostedSSItemController) }
DESCRIBE(BoostedWrestlerInventoryController_R57)
{
    TEMPLATE("Prefabs/frondEnd_BoostedSS_Inventory_Popup_R57");
    FIELDS(scroller, filterMenu, mSelectBoostedSSTypeText, mBoostedSSCountText, mSortArrowImage, nobody, listPlace)
    BUTTONS(OnClickSelectBoostedSSFilterTypeOpen, OnClickReserveButton)
}

using Key = BoostedWrestlerInventoryController_R57::BoostedWrestlerFilterType;
using Superstar = Ptr<WrestlerItem>;

SortTypeEnum BoostedWrestlerInventoryController_R57::currentSortType = SortTypeEnum::Rarity;

// ---- Orders

static std::string ClassOf(const WrestlerItem& superstar)
{
    const Ptr<EraAndStableData> group = superstar.GetClassData();
    return group ? std::string(group->Name()) : "";
}
static std::string EraOf(const WrestlerItem& superstar)
{
    const List<Ptr<EraAndStableData>>& stables = superstar.Form->Stables();
    return stables.Count() > 1 && stables[1] ? std::string(stables[1]->ID) : "";
}

static int TierClassOf(const WrestlerItem& superstar)
{
    const Ptr<SSGroupData> group = superstar.Form->SSGroup();
    return group ? group->GetTierClassPriority() : -1;
}

// In the order of SelectBoostedSSFilterType. Each compares two superstars, the lower one first.
static constexpr struct {
    Key key;
    const char* title;
    SortTypeEnum shown;
    bool isTurned; // stars and tiers run against the arrow
    int (*compare)(const WrestlerItem&, const WrestlerItem&);
} kOrders[] = {
    {Key::Talent, "!!R57_TALENT_TITLE", SortTypeEnum::Talent, false, [](const auto& a, const auto& b) { return a.Talent() - b.Talent(); }},
    {Key::Rarity, "!!R57_RARITY_TITLE", SortTypeEnum::Rarity, true,
        [](const auto& a, const auto& b) {
            return a.StartedRarity - b.StartedRarity + 10 * (a.Form->TierRarityToInt() - b.Form->TierRarityToInt());
        }},
    {Key::Class, "!!R57_CLASS_TITLE", SortTypeEnum::GemFocus, false,
        [](const auto& a, const auto& b) { return CompareLinguistic(ClassOf(a), ClassOf(b)); }},
    {Key::Era, "!!R57_ERA_TITLE", SortTypeEnum::Era, false,
        [](const auto& a, const auto& b) { return CompareLinguistic(EraOf(a), EraOf(b)); }},
    {Key::Level, "!!R57_LEVEL_TITLE", SortTypeEnum::Level, false, [](const auto& a, const auto& b) { return a.Level() - b.Level(); }},
    {Key::Name, "!!R57_NAME_TITLE", SortTypeEnum::Name, false,
        [](const auto& a, const auto& b) { return ToLower(a.Form->Name()).compare(ToLower(b.Form->Name())); }},
    {Key::ClassTier, "!!R56_SORT_CLASSTIER", SortTypeEnum::ClassTier, true,
        [](const auto& a, const auto& b) { return TierClassOf(a) - TierClassOf(b); }},
};
static int ButtonOf(Key key)
{
    return int(std::ranges::find(kOrders, key, [](const auto& order) { return order.key; }) - std::begin(kOrders));
}
static const auto& OrderOf(Key key) { return kOrders[ButtonOf(key)]; }
static std::string TitleOf(Key key) { return ToUpper(ZQXLocalization::Get(OrderOf(key).title)); }

void BoostedWrestlerInventoryController_R57::SortDisplayedBoostedSSList(List<Superstar>& superstars) const
{
    const auto& order = OrderOf(mSelectFilterType);
    currentSortType = order.shown;
    const bool isHighFirst = isDecendingSort != order.isTurned;
    StableSort(superstars,
        [&](const Superstar& a, const Superstar& b) { return isHighFirst ? order.compare(*b, *a) < 0 : order.compare(*a, *b) < 0; });
}

// ---- The list

Routine BoostedWrestlerInventoryController_R57::PushRoutine(Ptr<ScreenInfo> info)
{
    Populate();
    List<DropDownMenu::Choice> choices;
    for (int button = 0; button < int(SelectBoostedSSFilterType::Count); ++button)
        choices.Add({button, GetSelectBoostedSSFilterTypeName(button)});
    filterMenu->Fill(
        choices, ButtonOf(mSelectFilterType), Bind(this, &BoostedWrestlerInventoryController_R57::OnClickSelectBoostedSSFilterType));
    co_await UIScreen::PushRoutine(info);
}
void BoostedWrestlerInventoryController_R57::OnFocus()
{
    UIScreen::OnFocus();
    Populate();
}

void BoostedWrestlerInventoryController_R57::Populate()
{
    mSortArrowImage->SetLocalEulerAngles({0, 0, isDecendingSort ? 0.0f : 180.0f});
    Write(mSelectBoostedSSTypeText, TitleOf(mSelectFilterType));
    const LKResourceData& owned = PlayerInfoScript::Resources();
    List<Superstar> superstars = owned.GetBoostedWrestersByMomentPoster();
    Write(mBoostedSSCountText, ZQXLocalization::Fill("!!R57_BOOSTED_POPUP_CONTENT1", superstars.Count(), owned.Wrestlers.Count()));
    SortDisplayedBoostedSSList(superstars);

    List<Ptr<BoostedWrestlerItemsScrollerData>> rows;
    for (const Superstar& superstar : superstars) {
        if (rows.empty() || rows.back()->wrestlerItems.Count() == BoostedWrestlerItemsScrollerData::kSuperstars) {
            rows.Add(New<BoostedWrestlerItemsScrollerData>());
            rows.back()->DataPopulateCallback = [](Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell) {
                cell->GetComponent<CellViewBoostedWrestlerGroupInventory_R57>()->SetData(*As<BoostedWrestlerItemsScrollerData>(row));
            };
        }
        rows.back()->wrestlerItems.Add(superstar);
    }
    constexpr float kRow = 229, kMargins = 36;
    listPlace->SetPreferredHeight(std::min(kMargins + kRow * float(rows.Count()), 720.0f));
    Switch(listPlace, !rows.empty());
    scroller->SetData(rows);
    scroller->Reset(/*keepPosition=*/true);
    Switch(nobody, rows.empty());
}

void CellViewBoostedWrestlerGroupInventory_R57::SetData(const BoostedWrestlerItemsScrollerData& row)
{
    for (int place = 0; place < BoostedSSItemController.Count(); ++place) {
        const Ref<WrestlerTileScript>& tile = BoostedSSItemController[size_t(place)];
        Switch(tile, place < row.wrestlerItems.Count());
        if (place >= row.wrestlerItems.Count()) continue;
        tile->TileMode = WrestlerTileMode::BoostedBenefitPopupR57;
        tile->SetSortDisplayType(BoostedWrestlerInventoryController_R57::currentSortType);
        tile->Populate(row.wrestlerItems[size_t(place)]);
    }
}

// ---- Choosing the order

void BoostedWrestlerInventoryController_R57::OnClickSelectBoostedSSFilterTypeOpen()
{
    filterMenu->SetChosen(ButtonOf(mSelectFilterType));
    filterMenu->Toggle();
}
void BoostedWrestlerInventoryController_R57::OnClickSelectBoostedSSFilterType(int button)
{
    if (size_t(button) >= std::size(kOrders)) return;
    mSelectFilterType = kOrders[button].key;
    Populate();
}
std::string BoostedWrestlerInventoryController_R57::GetSelectBoostedSSFilterTypeName(int button)
{
    return size_t(button) < std::size(kOrders) ? TitleOf(kOrders[button].key) : "";
}
void BoostedWrestlerInventoryController_R57::OnClickReserveButton()
{
    isDecendingSort = !isDecendingSort;
    Populate();
}
