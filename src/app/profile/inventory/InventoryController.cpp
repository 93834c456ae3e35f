#include "app/profile/inventory/InventoryController.h"

#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/inventory/InventoryTileScript.h"
#include "app/profile/inventory/ProfileInventoryRow.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/PlayerLeagueConfigData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Format.h"
#include "engine/core/Sort.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "gacha/GrabBagManager.h"
#include "items/CurrencyData.h"
#include "items/CurrencyManager.h"
#include "social/DeepLinkTarget.h"
#include "ui/lists/SortTypeTileScript.h"
#include "ui/PlaySound.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

static std::string GetPanelTitle()
{
    const Ref<InventoryController> inventory = FindScreen<InventoryController>();
    return inventory ? inventory->InventoryTitle : "";
}

static const ScreenFacts s_facts("frontEnd_inventory_grid", {.menus = {MenuType::Inventory}, .title = &GetPanelTitle});
static const DeepLinkTarget s_link("inventory", MenuType::Inventory, SceneFlowManager::ReturnLocation::Inventory);

DESCRIBE(InventoryController)
{
    TEMPLATE("Prefabs/frontEnd_inventory_grid");
    FIELDS(SortRefresh_Show, SortRefresh_Hide)
    FIELDS(
        mScroller, mTextTitle, mSortTypeText, mSortArrow, ModeDropdownRoot, ModeButtonPrefab, ModeDropdownShowTween, ModeDropdownHideTween)
    FIELDS(SortDropdownRoot, SortButtonPrefab, SortDropdownShowTween, SortDropdownHideTween, mCurrentType)
    FIELDS(emptyNotice, bottomRecycleGroup, recycleContentText, refreshInventoryTween, refreshInventoryTweenGroup)
    FIELDS(missingBagsNotice)
    OPTIONAL_FIELDS(DropDownHideTween, clickSound, FocusTween, UnfocusTween, audioModeButton, mTotalStackObj, refreshInventoryTween_show,
        refreshInventoryTween_hide)
    BUTTONS(RequestBags)
    BUTTONS(OnClickModeOpen, OnClickSortOpen, OnClickSortType, OnClickSortReverse, OnClickOpenRecycleModal)
    OPERATIONS(OnClickDropDownItem, OnClickDropDownItemSort, OnAudioPlay)
}

static LKResourceData& Owned() { return PlayerInfoScript::Resources(); }
static Ptr<CurrencyData> FindCurrency(std::string_view id) { return CurrencyDataManager::Instance().GetData(id, true); }

// ---- Opening

void InventoryController::OnInventoryTabOpen()
{
    GetObject().SetActive(true);
    Open(InventoryType::Loot);
}

Routine InventoryController::PushRoutine(Ptr<ScreenInfo> info)
{
    const bool isAsked = info && info->KeyExists("inventoryType");
    Open(isAsked ? info->Get<InventoryType>("inventoryType") : InventoryType::Loot);
    co_await UIScreen::PushRoutine(info);
}

// Shows what is known, and again when the server has told of new bags and of currencies that grow by themselves.
void InventoryController::Open(InventoryType type)
{
    Switch(mTotalStackObj, false);
    currentInventoryType = type;
    Write(mCurrentType, GetInventoryTypeText(type));
    InventoryTitle = ZQXLocalization::Get("!!NAV_TITLE_INVENTORY");
    Write(mTextTitle, InventoryTitle);
    PopulateDropDown();
    refreshPosterQuantities = true;
    // Asked before the list is filled: a manager that knows the bags already answers at once, so they show in the first frame.
    RequestBags();
    Populate(/*resetOption=*/true);
}

void InventoryController::RequestBags()
{
    Switch(missingBagsNotice, false);
    if (const Ref<GrabBagManager>& bags = GrabBagManager::Instance())
        bags->RequestPurchasableBags(GrabBagManager::RequestBagsFilter::Token, Bind(this, &InventoryController::OnBagsRefreshed));
}

void InventoryController::OnBagsRefreshed(bool success)
{
    Switch(missingBagsNotice, !success);
    CurrencyManager::RefreshAllCurrencyRegenerationTimer(Bind(this, [](InventoryController& self, bool, const Value&) {
        if (self.IsComponentRunning()) self.Populate(/*resetOption=*/false); // it may have been closed meanwhile
    }));
}

void InventoryController::OnFocus()
{
    UIScreen::OnFocus();
    if (refreshOnFocus) {
        refreshPosterQuantities = true;
        Populate(/*resetOption=*/false);
    }
    PlayTween(FocusTween);
}

// Whatever lay above may have brought posters, too.
void InventoryController::OnFocusR34()
{
    refreshPosterQuantities = true;
    if (IsComponentRunning()) Populate(/*resetOption=*/false);
}

Ref<InventoryController> InventoryController::FindOpen() { return FindFirst<InventoryController>(); }

void InventoryController::OnLostFocus()
{
    UIScreen::OnLostFocus();
    PlayTween(UnfocusTween);
}

void InventoryController::OnInventoryStackCountChanged(int) { Switch(mTotalStackObj, false); }

// ---- The items

void InventoryController::Populate(bool resetOption)
{
    using enum SortType;
    if (resetOption) mInventorySortFilterInd = 0;
    refreshOnFocus = false;
    if (currentInventoryType == InventoryType::Consumables && !UIManager::Consumable_r11_Active) return;
    mData.clear();
    recycleCurrencys.clear();
    Write(mCurrentType, GetInventoryTypeText(currentInventoryType));

    mInventorySortFilter = {{Amount, Alphabetical}, {Alphabetical}};
    switch (currentInventoryType) {
    case InventoryType::Posters:
        mInventorySortFilter = {{Alphabetical, TP}, {Color, Alphabetical, TP}, {TP, Alphabetical}};
        if (!mPosterData || refreshPosterQuantities) mPosterData = InventoryPosterData::GetAvailablePosters();
        refreshPosterQuantities = false;
        for (const Ptr<InventoryPosterData>& entry : *mPosterData) mData.Add(New<ScrollerDataPoster>(entry));
        break;
    case InventoryType::Tokens:
        mInventorySortFilter = {{Amount, Rarity, ID}, {Color, Rarity, ID}, {Rarity, ID}};
        for (const auto& [token, count] : Owned().Tokens) mData.Add(New<ScrollerDataToken>(token));
        break;
    case InventoryType::Consumables: CollectConsumables(); break;
    case InventoryType::StarFill: CollectStarFill(); break;
    default: CollectLoot(); break;
    }
    mInventorySortFilterInd = std::min(mInventorySortFilterInd, mInventorySortFilter.Count() - 1);

    Switch(emptyNotice, mData.empty());
    Switch(bottomRecycleGroup, !recycleCurrencys.empty());
    if (!recycleCurrencys.empty()) Write(recycleContentText, ZQXLocalization::Fill("!!R36_RCY_ITEMCOUNT", recycleCurrencys.Count()));
    PopulateSortDropDown();
    SortRefreshGfx();
    SortApply();
    if (isRefreshAnim) StartRoutine(PlayRefresh());
}

void InventoryController::AddLoot(const Ptr<CurrencyData>& currency, bool countsForRecycling, const Ptr<GrabBag>& bag)
{
    mData.Add(New<ScrollerDataLoot>(currency, bag));
    if (countsForRecycling && currency->CanRecycle) recycleCurrencys.Add(currency);
}

void InventoryController::CollectLoot()
{
    if (const Ptr<CurrencyData> packs = FindCurrency("HealthPack")) AddLoot(packs, true);
    for (std::string_view id : {"SkinShardToken", "SkinShardPremium"})
        if (const Ptr<CurrencyData> shards = FindCurrency(id); shards && Owned().GetCurrencyAmount(id) >= 1) AddLoot(shards, true);
    const Ptr<AllianceData> faction = AllianceManager::Instance() ? AllianceManager::Instance()->PlayerAlliance : nullptr;
    if (faction && faction->hasRealAllianceName())
        for (std::string_view id : {"FactionToken", "FactionMissionRushToken"})
            if (const Ptr<CurrencyData> token = FindCurrency(id)) AddLoot(token, Owned().GetCurrencyAmount(id) >= 1);

    const std::string& freeBag = PlayerLeagueConfigDataManager::Instance().FreeBagCurrencyName;
    const Ref<GrabBagManager>& bags = GrabBagManager::Instance();
    for (const auto& [id, amount] : Owned().CurrencyInventory()) {
        const Ptr<CurrencyData> currency = amount != 0 && id != freeBag ? FindCurrency(id) : nullptr;
        if (!currency || currency->isHidden) continue;
        switch (currency->CurrencyCategory) {
        case CurrencyCategoryEnum::GachaToken:
        case CurrencyCategoryEnum::CashContractToken:
        case CurrencyCategoryEnum::PerkCurrency:
        case CurrencyCategoryEnum::AutoclearTicket:
        case CurrencyCategoryEnum::FightCardToken: AddLoot(currency, true); break;
        case CurrencyCategoryEnum::BagToken:
            if (const List<Ptr<GrabBag>>* opened = bags ? bags->tokenGrabBags.Find(id) : nullptr) AddLoot(currency, true, opened->front());
            break;
        default: break;
        }
    }
}

void InventoryController::CollectStarFill()
{
    for (const auto& [id, amount] : Owned().CurrencyInventory())
        if (const Ptr<CurrencyData> row = amount != 0 ? FindCurrency(id) : nullptr;
            row && row->CurrencyCategory == CurrencyCategoryEnum::StarFillCurrency)
            AddLoot(row, false);
}

void InventoryController::CollectConsumables()
{
    for (const Ptr<CurrencyData>& row : CurrencyDataManager::Instance().GetDatabase())
        if (row->CurrencyCategory == CurrencyCategoryEnum::Consumable && Owned().GetCurrencyAmount(row->ID) >= 1) AddLoot(row, true);
}

int64_t InventoryController::GetItemCount(InventoryType type)
{
    using enum CurrencyCategoryEnum;
    const auto sumOf = [](std::initializer_list<CurrencyCategoryEnum> categories) {
        int64_t sum = 0;
        for (const auto& [id, amount] : Owned().CurrencyInventory()) {
            const Ptr<CurrencyData> row = amount >= 1 ? FindCurrency(id) : nullptr;
            if (row && !row->isHidden && std::ranges::count(categories, row->CurrencyCategory)) sum += amount;
        }
        return sum;
    };
    switch (type) {
    case InventoryType::Loot: return sumOf({GachaToken, HealthPack, BagToken, AutoclearTicket});
    case InventoryType::Posters:
        if (!mPosterData) mPosterData = InventoryPosterData::GetAvailablePosters();
        return mPosterData->Count();
    case InventoryType::Consumables: return UIManager::Consumable_r11_Active ? sumOf({Consumable}) : 0;
    case InventoryType::Tokens: return Owned().GetAllTokenCount();
    default: return 0;
    }
}

// ---- The list

void InventoryController::SortApply()
{
    if (!mScroller) return;
    const SortKeys& keys = mInventorySortFilter[size_t(mInventorySortFilterInd)];
    StableSort(mData, [&](const Ptr<Item>& a, const Ptr<Item>& b) { return Compare(*a, *b, keys, mInventorySortAscending) < 0; });
    mScroller->SetData(MakeRows());
    mScroller->Reset();
}

// Loot stands below two headings: bags first, then the rest.
List<Ptr<ScrollerDataBase>> InventoryController::MakeRows() const
{
    List<Ptr<ScrollerDataBase>> rows;
    const auto add = [&](auto&& belongs) {
        Ptr<ProfileInventoryRow> row;
        for (const Ptr<Item>& item : mData) {
            if (!belongs(*item)) continue;
            if (!row || row->IsFull()) {
                row = New<ProfileInventoryRow>();
                rows.Add(row);
            }
            row->items.Add(item);
        }
    };
    const auto isBag = [](const Item& item) {
        return static_cast<const ScrollerDataLoot&>(item).inventoryData->CurrencyCategory == CurrencyCategoryEnum::BagToken;
    };
    if (currentInventoryType != InventoryType::Loot) {
        add([](const Item&) { return true; });
    } else {
        rows.Add(New<ProfileInventorySection>(ZQXLocalization::Get("!!R493_INVENTORY_GROUP_BAG")));
        add(isBag);
        rows.Add(New<ProfileInventorySection>(ZQXLocalization::Get("!!R493_INVENTORY_GROUP_MISC")));
        add([&](const Item& item) { return !isBag(item); });
    }
    return rows;
}

// ---- Sorting

std::string InventoryController::GetInventorySortTypeText(SortType type)
{
    constexpr std::string_view keys[] = {"!!SORT_ALPHABETICAL", "!!SORT_AMOUNT", "!!SORT_GEM_FOCUS", "!!SORT_RARITY", "!!SORT_TP"};
    return size_t(type) < std::size(keys) ? ZQXLocalization::Get(keys[size_t(type)]) : std::string();
}

void InventoryController::SortRefreshGfx()
{
    if (!mInventorySortFilter.empty()) {
        const SortType shown = mInventorySortFilter[size_t(mInventorySortFilterInd)][0];
        if (shown != SortType::ID) Write(mSortTypeText, GetInventorySortTypeText(shown));
    }
    if (mSortArrow) mSortArrow->SetLocalScale({1, mInventorySortAscending ? -1.0f : 1.0f, 1});
}

void InventoryController::PlayClick() { PlaySound(clickSound); }
void InventoryController::OnAudioPlay()
{
    if (audioModeButton) audioModeButton->Play();
}

void InventoryController::OnClickSortType()
{
    if (mInventorySortFilter.empty()) return;
    mInventorySortFilterInd = (mInventorySortFilterInd + 1) % mInventorySortFilter.Count();
    if (currentInventoryType == InventoryType::Loot && mInventorySortFilter[size_t(mInventorySortFilterInd)][0] == SortType::Amount)
        mInventorySortAscending = false;
    SortRefreshGfx();
    PlayClick();
    SortApply();
}

void InventoryController::OnSetSortType(int option)
{
    if (option < 0 || option >= mInventorySortFilter.Count()) return;
    mInventorySortFilterInd = option;
    mInventorySortAscending = mInventorySortFilter[size_t(option)][0] == SortType::Alphabetical;
    SortRefreshGfx();
    PlayClick();
    SortApply();
}

void InventoryController::OnClickSortReverse()
{
    mInventorySortAscending = !mInventorySortAscending;
    SortRefreshGfx();
    PlayClick();
    SortApply();
}

// ---- Drop-down lists

void InventoryController::AddChoice(const Ref<SceneObject>& root, const Ref<SceneObject>& prefab, const std::string& name,
    const std::string& text, int index, bool selected, Callback<int> onClick)
{
    if (!prefab) return;
    const Ref<SortTypeTileScript> choice = Instantiate(prefab, root)->GetComponent<SortTypeTileScript>();
    choice->GetObject().SetName(name);
    choice->SortName->SetText(text);
    choice->ButtonIndex = index;
    choice->OnClickCallback = std::move(onClick);
    choice->OnClickAudioCallback = Bind(this, &InventoryController::OnAudioPlay);
    choice->SetSelected(selected);
}

void InventoryController::PopulateDropDown()
{
    if (!ModeDropdownRoot) return;
    Empty(ModeDropdownRoot);
    for (InventoryType type :
        {InventoryType::Loot, InventoryType::Posters, InventoryType::Consumables, InventoryType::StarFill, InventoryType::Tokens})
        if (type != InventoryType::Consumables || UIManager::Consumable_r11_Active)
            AddChoice(ModeDropdownRoot, ModeButtonPrefab, NameOf(type), GetInventoryTypeText(type), int(type), type == currentInventoryType,
                Bind(this, &InventoryController::OnClickDropDownItem));
}

void InventoryController::PopulateSortDropDown()
{
    if (!SortDropdownRoot) return;
    Empty(SortDropdownRoot);
    for (int i = 0; i < mInventorySortFilter.Count(); ++i) {
        const SortType key = mInventorySortFilter[size_t(i)][0];
        AddChoice(SortDropdownRoot, SortButtonPrefab, NameOf(key), GetInventorySortTypeText(key), i, i == mInventorySortFilterInd,
            Bind(this, &InventoryController::OnClickDropDownItemSort));
    }
}

void InventoryController::Toggle(DropDown list, int selected)
{
    if (list.isMoving) return;
    if (list.isOpen) {
        Close(list);
        return;
    }
    for (const Ref<SortTypeTileScript>& choice : list.root->GetComponentsBelow<SortTypeTileScript>(Inactive::Include))
        choice->SetSelected(choice->ButtonIndex == selected);
    list.isMoving = true;
    PlayTween(list.show, Bind(this, [open = &list.isOpen, moving = &list.isMoving](InventoryController&) {
        *open = true;
        *moving = false;
    }));
}
void InventoryController::Close(DropDown list)
{
    list.isMoving = true;
    PlayTween(list.hide, Bind(this, [open = &list.isOpen, moving = &list.isMoving](InventoryController&) { *open = *moving = false; }));
}

void InventoryController::OnClickModeOpen() { Toggle(Modes(), int(currentInventoryType)); }
void InventoryController::OnClickSortOpen() { Toggle(Sorts(), mInventorySortFilterInd); }

void InventoryController::ChangeWithTween(bool resetOption)
{
    PlayTween(SortRefresh_Hide, Bind(this, [resetOption](InventoryController& self) {
        self.Populate(resetOption);
        PlayTween(self.SortRefresh_Show);
    }));
    PlayTween(DropDownHideTween);
    PlayClick();
}

void InventoryController::OnClickDropDownItem(int type)
{
    if (mModeInTransition) return;
    Close(Modes());
    currentInventoryType = InventoryType(type);
    ChangeWithTween(/*resetOption=*/true);
}

void InventoryController::OnClickDropDownItemSort(int option)
{
    if (mSortInTransition) return;
    Close(Sorts());
    OnSetSortType(option);
    ChangeWithTween(/*resetOption=*/false);
}

// ---- Recycling

void InventoryController::OnClickOpenRecycleModal()
{
    UIManager::Instance()->QueuePush("frontEnd_recycle_modal_r36", New<ScreenInfo>(ScreenInfo{{"recycleCurrencys", recycleCurrencys}}));
}

Routine InventoryController::PlayRefresh()
{
    refreshPosterQuantities = true;
    isRefreshAnim = false;
    if (!refreshInventoryTween) co_return;
    Switch(refreshInventoryTweenGroup, true);
    refreshInventoryTween->GetObject().SetActive(true);
    co_await Until([this] { return !refreshInventoryTween || !refreshInventoryTween->AnyTweenPlaying(); });
    Switch(refreshInventoryTweenGroup, false);
    for (const Ref<UITweenController>& tween : {refreshInventoryTween_show, refreshInventoryTween_hide, refreshInventoryTween})
        if (tween) tween->GetObject().SetActive(false);
}
