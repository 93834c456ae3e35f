#pragma once
#include "app/profile/inventory/InventoryPosterData.h"
#include "app/profile/inventory/InventoryType.h"
#include "ui/stack/UIScreen.h"

class AudioClip;
class AudioSource;
class GrabBag;
class InventoryTileScript;
class ScrollerController;
class ScrollerDataBase;
class SortTypeTileScript;
class TokenData;
class UITweenController;
class ZQXText;

// What the player owns, one kind at a time, as a sorted grid of tiles. It is a tab of the player's profile, and a screen of its own.
class InventoryController : public UIScreen {
    COMPONENT(InventoryController, UIScreen)
public:
    ENUM_IN_CLASS(SortType, Alphabetical = 0, Amount, Color, Rarity, TP, ID)
    using SortKeys = List<SortType>; // the first one decides, the others break ties
    static constexpr int ITEM_COUNT_IN_ROW = 4;

    // An item of the grid: it compares itself with others of its kind, fills its tile, and says what a tap does.
    class Item : public Shared {
    public:
        virtual int Compare(SortType key, const Item& other) const = 0; // below 0: before the other one
        virtual std::string ID() const = 0;
        virtual void Fill(InventoryTileScript& tile) = 0;
        virtual void OnClick(Ref<InventoryTileScript> tile) = 0;
    };
    class ScrollerDataLoot : public Item {
    public:
        explicit ScrollerDataLoot(Ptr<CurrencyData> currency) : inventoryData(std::move(currency)) {}
        ScrollerDataLoot(Ptr<CurrencyData> currency, Ptr<GrabBag> bag) : inventoryData(std::move(currency)), mGrabBag(std::move(bag)) {}
        int Compare(SortType key, const Item& other) const override;
        std::string ID() const override;
        void Fill(InventoryTileScript& tile) override;
        void OnClick(Ref<InventoryTileScript> tile) override;

        Ptr<CurrencyData> inventoryData;
        Ptr<GrabBag> mGrabBag; // opened by a tap
    };
    class ScrollerDataPoster : public Item {
    public:
        explicit ScrollerDataPoster(Ptr<InventoryPosterData> entry) : inventoryData(std::move(entry)) {}
        int Compare(SortType key, const Item& other) const override;
        std::string ID() const override;
        void Fill(InventoryTileScript& tile) override;
        void OnClick(Ref<InventoryTileScript> tile) override;

        Ptr<InventoryPosterData> inventoryData;
    };
    class ScrollerDataToken : public Item {
    public:
        explicit ScrollerDataToken(Ptr<TokenData> token) : inventoryData(std::move(token)) {}
        int Compare(SortType key, const Item& other) const override;
        std::string ID() const override;
        void Fill(InventoryTileScript& tile) override;
        void OnClick(Ref<InventoryTileScript> tile) override;

        Ptr<TokenData> inventoryData;
    };
    // The first key follows the direction; those that break ties always run against their order.
    static int Compare(const Item& a, const Item& b, const SortKeys& keys, bool ascending);

    // ---- The screen
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void OnLostFocus() override;
    // Of the profile, when this is its tab.
    void OnInventoryTabOpen();
    void OnFocusR34();
    void OnLostFocusR34() {}
    void Disable() { GetObject().SetActive(false); }
    void TriggerRecycleAnim() { isRefreshAnim = true; }

    static Ref<InventoryController> FindOpen(); // on the stack, by itself or as the chosen tab of the profile

    void Populate(bool resetOption); // the grid of the current kind
    int64_t GetItemCount(InventoryType type);
    void OnInventoryStackCountChanged(int count);
    static std::string GetInventorySortTypeText(SortType type);

    // ---- Controls
    void OnClickModeOpen();
    void OnClickDropDownItem(int type);
    void OnClickSortOpen();
    void OnClickDropDownItemSort(int option);
    void OnClickSortType(); // the next option
    void OnClickSortReverse();
    void OnClickOpenRecycleModal();
    void OnAudioPlay();

    InventoryType currentInventoryType = InventoryType::Loot;
    std::string InventoryTitle; // the title bar shows it
    bool refreshOnFocus = false;
    Ref<UITweenController> DropDownHideTween;
    Ptr<AudioClip> clickSound;

private:
    struct DropDown {
        const Ref<SceneObject>& root;
        const Ref<UITweenController>&show, &hide;
        bool &isOpen, &isMoving;
    };

    void Open(InventoryType type);
    void RequestBags();
    void OnBagsRefreshed(bool success);
    void CollectLoot();
    void CollectStarFill();
    void CollectConsumables();
    void AddLoot(const Ptr<CurrencyData>& currency, bool countsForRecycling, const Ptr<GrabBag>& bag = nullptr);
    void SortApply();
    List<Ptr<ScrollerDataBase>> MakeRows() const;
    void SortRefreshGfx();
    void OnSetSortType(int option);
    void PlayClick();
    Routine PlayRefresh();

    void PopulateDropDown();
    void PopulateSortDropDown();
    void AddChoice(const Ref<SceneObject>& root, const Ref<SceneObject>& prefab, const std::string& name, const std::string& text,
        int index, bool selected, Callback<int> onClick);
    void Toggle(DropDown list, int selected);
    void Close(DropDown list);
    DropDown Modes() { return {ModeDropdownRoot, ModeDropdownShowTween, ModeDropdownHideTween, mModeDropDown_Open, mModeInTransition}; }
    DropDown Sorts() { return {SortDropdownRoot, SortDropdownShowTween, SortDropdownHideTween, mSortDropDown_Open, mSortInTransition}; }
    void ChangeWithTween(bool resetOption);

    Ref<UITweenController> FocusTween, UnfocusTween, SortRefresh_Show, SortRefresh_Hide;
    Ref<ScrollerController> mScroller; // of all kinds
    Ref<ZQXText> mTextTitle, mSortTypeText;
    Ref<Transform> mSortArrow;
    Ref<SceneObject> ModeDropdownRoot, ModeButtonPrefab;
    Ref<AudioSource> audioModeButton;
    Ref<UITweenController> ModeDropdownShowTween, ModeDropdownHideTween;
    Ref<SceneObject> SortDropdownRoot, SortButtonPrefab;
    Ref<UITweenController> SortDropdownShowTween, SortDropdownHideTween;
    Ref<SceneObject> mTotalStackObj;
    Ref<ZQXText> mCurrentType;
    Ref<SceneObject> bottomRecycleGroup;
    Ref<SceneObject> emptyNotice;
    Ref<SceneObject> missingBagsNotice; // its button asks the server again
    Ref<ZQXText> recycleContentText;
    Ref<UITweenController> refreshInventoryTween, refreshInventoryTween_show, refreshInventoryTween_hide;
    Ref<SceneObject> refreshInventoryTweenGroup;

    bool isRefreshAnim = false;
    bool refreshPosterQuantities = false;
    List<SortKeys> mInventorySortFilter;
    int mInventorySortFilterInd = 0;
    static inline bool mInventorySortAscending = true; // all inventories share it
    List<Ptr<Item>> mData;
    std::optional<List<Ptr<InventoryPosterData>>> mPosterData;
    List<Ptr<CurrencyData>> recycleCurrencys;
    bool mModeDropDown_Open = false, mModeInTransition = false, mSortDropDown_Open = false, mSortInTransition = false;
};
