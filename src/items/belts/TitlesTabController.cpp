#include "items/belts/TitlesTabController.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltInventoryRows.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneBadge_R39.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/CollapseButton_R39.h"
#include "items/belts/plates/RuneInventoryUpgradeModal_R39.h"
#include "items/belts/RoomCounter.h"
#include "items/belts/StrapMassSellController_R48.h"
#include "items/ItemEvents.h"
#include "ui/PlaySound.h"
#include "ui/popups/Tell.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(TitlesTabController)
{
    FIELDS(scroller, imgBtnNewFilter, imgBtnInUseFilter, filterOffColor, filterOnColor, lblFilterNewValue, room)
    FIELDS(massSellButton, nothingToShow, nothingTitle, showAllButton)
    OPTIONAL_FIELDS(m_BadgeAllFilter, collapseAll)
    BUTTONS(OnChangeBeltFilter, OnClickShowAll, OnToggleCollapseAll, OnExtendBeltInventorySlotClicked, OnClickMassSellButton)
}

static const Ptr<BeltRuneManager_R39>& Holdings() { return BeltRuneManager_R39::GetBeltRuneManager(); }

void TitlesTabController::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onBeltDataUpdated, &TitlesTabController::OnBeltDataUpdated);
    Follow(this, ICMultiplayerEvent::onRuneDataUpdated, &TitlesTabController::DisplayData);
}

void TitlesTabController::OnDisabled() { SetBeltSeen(); }

void TitlesTabController::Populate(bool)
{
    EndSale();
    DisplayData();
}

void TitlesTabController::PopulateFor(const Ptr<WrestlerItem>& wrestler, Callback<Ptr<BeltItem_R39>> onPicked, Callback<> onSaleChanged)
{
    currentWrestler = wrestler;
    m_onPicked = std::move(onPicked);
    m_onSaleChanged = std::move(onSaleChanged);
    beltInvFilter = BeltInventoryFilter::None;
    Populate(false);
}

void TitlesTabController::ShowPicked(const Ptr<BeltItem_R39>& belt)
{
    listBeltSelected = belt ? List<std::string>({belt->ID}) : List<std::string>();
    DisplayData();
}

// ---- The list

void TitlesTabController::DisplayData()
{
    if (imgBtnNewFilter) imgBtnNewFilter->SetColor(beltInvFilter == BeltInventoryFilter::New ? filterOnColor : filterOffColor);
    if (imgBtnInUseFilter) imgBtnInUseFilter->SetColor(beltInvFilter == BeltInventoryFilter::InUse ? filterOnColor : filterOffColor);

    totalBeltDisplay = 0;
    m_hasBadge = false;
    m_rarities = {};
    List<Ptr<ScrollerDataBase>> rows;
    for (const auto& [rarity, belts] : Holdings()->ListBeltByRarity()) AddRarity(rarity, belts, rows);
    scroller->SetData(rows);
    scroller->Reset(/*keepPosition=*/true);

    Switch(nothingToShow, totalBeltDisplay == 0);
    Write(nothingTitle, ZQXLocalization::Get(Holdings()->allBelts.empty()                ? "!!R39_NOT_HAVE_STRAPS_TOAST"
                                             : beltInvFilter == BeltInventoryFilter::New ? "!!BELTS_NONE_NEW"
                                                                                         : "!!BELTS_ALL_WORN"));
    Switch(showAllButton, beltInvFilter == BeltInventoryFilter::New);
    if (collapseAll) collapseAll->UpdateButtonUi(isAllTheRarityCollapsed());
    if (massSellButton) massSellButton->SetInteractable(totalBeltDisplay > 0);
    Switch(m_BadgeAllFilter, m_hasBadge);
    Write(lblFilterNewValue, ZQXLocalization::Fill("!!R39_BELT_FILTER_NEW", GetTotalNewBeltString()));
    room->Show(Holdings()->allBelts.Count(), Holdings()->beltInventorySlot());
    StrapMassSellController_R48::updateListSell(listMassSell);
}

std::string TitlesTabController::GetTotalNewBeltString()
{
    const int fresh = PlayerInfoScript::Player().NewBelts.Count();
    return fresh > 99 ? "99+" : std::to_string(fresh);
}

// Free belts come first, and older ones before newer ones; for a superstar those that fit.
void TitlesTabController::AddRarity(const std::string& rarity, Belts belts, List<Ptr<ScrollerDataBase>>& rows)
{
    const auto hasBadge = [](const BeltItem_R39& belt) {
        return BadgingSystemManager_R48::HasInstance() && BadgingSystemManager_R48::Instance()->GetRosterBeltBadgeState(belt, nullptr) > 0;
    };
    for (const Ptr<BeltItem_R39>& belt : belts) m_hasBadge = m_hasBadge || (belt->IsBeltEquipped() && hasBadge(*belt));
    belts.RemoveIf([this](const Ptr<BeltItem_R39>& belt) {
        return beltInvFilter == BeltInventoryFilter::None ? belt->IsBeltEquipped()
                                                          : beltInvFilter == BeltInventoryFilter::New && belt->Seen();
    });
    if (belts.empty()) return;
    totalBeltDisplay += belts.Count();
    if (currentWrestler) StableSort(belts, BeltItemComparer{currentWrestler});
    else
        StableSort(belts, [](const auto& a, const auto& b) {
            return a->WresterID != b->WresterID ? a->WresterID < b->WresterID : a->createdTime < b->createdTime;
        });

    const Callback<Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase>, Ref<SceneObject>> populate =
        Bind(this, &TitlesTabController::OnDataPopulateCallback);
    const Ptr<BeltRaritySectionData> heading = New<BeltRaritySectionData>();
    heading->DataPopulateCallback = populate;
    heading->rarity = rarity;
    heading->quantity = belts.Count();
    heading->isCollapsed = listBeltRarityCollapsedR48.Contains(rarity);
    heading->changeCollapseStateCallback = Bind(this, &TitlesTabController::ChangeCollapseState);
    rows.Add(heading);
    m_rarities.Add(rarity);
    if (heading->isCollapsed) return;

    Ptr<BeltItemsScrollerData> row;
    for (const Ptr<BeltItem_R39>& belt : belts) {
        if (!row || row->beltItems.size() == BeltItemsScrollerData::kBelts) {
            row = New<BeltItemsScrollerData>();
            row->DataPopulateCallback = populate;
            row->callback = Bind(
                this, [](TitlesTabController& self, Ref<BeltInventoryScrollerItemController_R39> item) { self.OnClickBeltItem(item); });
            row->titlesTabController = this;
            rows.Add(row);
        }
        row->beltItems.Add(belt);
        row->m_BeltItemsBadgeCache.push_back(hasBadge(*belt));
    }
}

void TitlesTabController::OnDataPopulateCallback(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell)
{
    if (const auto view = cell->GetComponent<CellViewBeltInventoryScroller>()) view->SetData(As<BeltInventoryScrollerData>(row));
}

void TitlesTabController::ChangeCollapseState(std::string rarity)
{
    if (listBeltRarityCollapsedR48.Contains(rarity)) listBeltRarityCollapsedR48.Remove(rarity);
    else listBeltRarityCollapsedR48.Add(rarity);
    DisplayData();
}

bool TitlesTabController::isAllTheRarityCollapsed() const
{
    return std::ranges::all_of(m_rarities, [this](const std::string& rarity) { return listBeltRarityCollapsedR48.Contains(rarity); });
}

void TitlesTabController::OnToggleCollapseAll()
{
    listBeltRarityCollapsedR48 = isAllTheRarityCollapsed() ? List<std::string>() : m_rarities;
    DisplayData();
}

void TitlesTabController::LeaveNewFilter()
{
    if (beltInvFilter == BeltInventoryFilter::New) Holdings()->SeenAllBelt();
}

void TitlesTabController::OnChangeBeltFilter(BeltInventoryFilter filter)
{
    LeaveNewFilter();
    beltInvFilter = beltInvFilter == filter ? BeltInventoryFilter::None : filter;
    DisplayData();
}

void TitlesTabController::OnClickShowAll() { OnChangeBeltFilter(beltInvFilter); }

void TitlesTabController::OnClickBeltItem(Ref<BeltInventoryScrollerItemController_R39> item) { OnClickBeltItem(item->Belt()); }

void TitlesTabController::OnClickBeltItem(const Ptr<BeltItem_R39>& belt)
{
    belt->SetSeen(true);
    if (IsMassSell) return PickForSale(belt);
    if (const Callback<Ptr<BeltItem_R39>> picked = m_onPicked) return picked(belt);
    UIManager::Instance()->QueuePush(
        "frontEnd_strap_info_r48", New<ScreenInfo>(ScreenInfo{{"belt_item", belt}, {"current_wrestler", Ptr<WrestlerItem>()}}));
}

// ---- Seen belts

bool TitlesTabController::BeltSeenCheck(const Ptr<BeltItem_R39>& belt) const { return belt->Seen() || m_BeltSeenLst.Contains(belt); }

void TitlesTabController::SetBeltSeen(const Ptr<BeltItem_R39>& belt)
{
    if (!m_BeltSeenLst.Contains(belt)) m_BeltSeenLst.Add(belt);
}

void TitlesTabController::SetBeltSeen()
{
    for (const Ptr<BeltItem_R39>& belt : std::exchange(m_BeltSeenLst, {})) belt->SetSeen(true);
}

// ---- Room for belts

void TitlesTabController::OnExtendBeltInventorySlotClicked()
{
    RuneInventoryUpgradeModal_R39::Offer(RuneInventoryUpgradeModal_R39::Kind::Belt,
        ZQXLocalization::Get("!!R39_UPGRADE_STRAP_INVENTORY_TITLE"), ZQXLocalization::Get("!!R39_UPGRADE_STRAP_INVENTORY_BODY"));
}

// ---- Selling several

void TitlesTabController::StartSale(const Ptr<BeltItem_R39>& first)
{
    if (totalBeltDisplay == 0 || IsMassSell) return;
    IsMassSell = true;
    MakeRoom();
    if (first) PickForSale(first);
    StrapMassSellController_R48::ShowMassSell(topMassSellHeight, Bind(this, &TitlesTabController::SellCallback),
        Bind(this, &TitlesTabController::MassSellCancelCallback), listMassSell);
    if (m_onSaleChanged) m_onSaleChanged();
}

// The bar covers what stands above the list, and reaches below that.
void TitlesTabController::MakeRoom()
{
    constexpr float kTitleBar = 92, kGap = 12;
    const RectTransform& canvas = GetComponentAbove<Canvas>()->GetRootCanvas()->GetObject().GetRectTransform();
    RectTransform& list = scroller->GetObject().GetRectTransform();
    const RectTransform::Corners page = canvas.GetWorldCorners();
    const float scale = (page.topLeft.y - page.bottomLeft.y) / canvas.GetSize().y;
    const float listTop = (page.topLeft.y - list.GetWorldCorners().topLeft.y) / scale;
    m_roomMade = std::max(0.0f, kTitleBar + topMassSellHeight + kGap - listTop);
    list.SetOffsetMax(list.GetOffsetMax() - Vector2{0, m_roomMade});
}

void TitlesTabController::PickForSale(const Ptr<BeltItem_R39>& belt)
{
    if (listMassSell.Contains(belt)) listMassSell.Remove(belt);
    else if (belt->GetFilledSlotCount() > 0) return Toast("!!R39_NEED_REMOVE_ALL_RUNE_BEFORE_DUSTING_BELT");
    else if (belt->IsBeltEquipped())
        return Toast(currentWrestler ? "!!R39_STRAP_EQUIPPED_NOT_ABLE_TO_SELL" : "!!R48_STRAP_EQUIPPED_NOT_ABLE_TO_SELL");
    else listMassSell.Add(belt);
    listBeltSelected = {};
    for (const Ptr<BeltItem_R39>& one : listMassSell) listBeltSelected.Add(one->ID);
    DisplayData();
    if (m_onSaleChanged) m_onSaleChanged();
}

void TitlesTabController::SellCallback(bool success)
{
    if (success) {
        PlaySound("Sounds/Coins");
        ToastController::ShowInformationalToast(
            currentWrestler ? ZQXLocalization::Fill("!!R39_SOLD", listMassSell.Count()) : ZQXLocalization::Get("!!R481_SELL_STRAP_TOAST"));
    }
    MassSellCancelCallback();
}

void TitlesTabController::MassSellCancelCallback()
{
    EndSale();
    DisplayData();
    if (m_onSaleChanged) m_onSaleChanged();
}

void TitlesTabController::EndSale()
{
    IsMassSell = false;
    listMassSell = {};
    listBeltSelected = {};
    RectTransform& list = scroller->GetObject().GetRectTransform();
    list.SetOffsetMax(list.GetOffsetMax() + Vector2{0, std::exchange(m_roomMade, 0.0f)});
}
