#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Map.h"
#include "items/belts/plates/RuneEnums.h"
#include "items/belts/plates/RunePanelDetail_R39.h"
#include "superstars/Forward.h"
#include "ui/lists/ScrollerController.h"
#include "ui/stack/UIScreen.h"

#include <unordered_set>

class BeltRuneCurrencyController_R39;
class BeltSlotTileController_R39;
class MultiViewScrollerController;
class RoomCounter;
class RosterSuperStarBeltController;
class RemoveRunePanel_R39;
class ReplaceRunePanel_R39;
class RuneFilterManager_R48;
class RuneInventorySectionData;
class SellRunePanel_R39;
class UITweenController;

// The player's runes, buff runes or skill runes, with the places of one belt above them. Here they are put on belts, taken off,
// levelled up and sold. Pushed as "frontEnd_rune_inventory" with any of the keys below.
// A source file for each topic: the headings below are their names.
class RuneInventoryScreen_R39 : public UIScreen {
    COMPONENT(RuneInventoryScreen_R39, UIScreen)
public:
    ENUM_IN_CLASS(INVENTORY_TYPE, BUFF_RUNE = 0, SKILL_RUNE)
    ENUM_IN_CLASS(CONFIRM_TYPE, SELL = 0, REMOVE, REPLACE, NONE)         // what is asked within the screen
    static constexpr char BELT_KEY[] = "Belt";                           // none: the runes alone
    static constexpr char BELT_SLOT_KEY[] = "Belt_Slot";                 // chosen at once; decides the kind of runes
    static constexpr char INVENTORY_TYPE_KEY[] = "Inventory_Type";       // without a place
    static constexpr char ROSTER_BELT_CTL_KEY[] = "Roster_Belt_Ctl_Key"; // the superstar's panel to bring up to date
    static constexpr char CURRENT_WRESTLER[] = "currentWrestler";        // for whom it was opened

    // ---- RuneInventoryScreen_R39: the screen, the belt's places and what is chosen
    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void PostPush() override;
    void CloseScreen() override;
    void Back() override; // closes what is asked first
    void Home() override;
    void OnFocus() override;
    void OnEnabled() override;
    void OnDisabled() override;

    void OnClickSwitchInventory(); // to the other kind of runes
    void OnClickRuneTile(Ptr<RuneItem_R39> rune);
    void OnTapBeltSlotCallback(Ref<BeltSlotTileController_R39> tile);
    void OnClickUpgradeInventory(); // more room
    void UnSelectRune();
    bool IsSelectedRune(std::string_view id) const { return RuneSelectedIds.Contains(id); }
    bool IsMultipleSelect() const { return isMultipleSelect; }
    const Ptr<BeltItem_R39>& SelectedBelt() const { return beltItem; }
    const List<Ptr<RuneItem_R39>>& SelectedRuneItems() const { return lstSelectedRune; }
    std::string GetTitle() const;

    // ---- RuneInventoryList: which runes are listed, and how
    void ToggleInUseFilter();
    void ToggleNewFilter();
    void OnClickFilters(); // opens them, or takes their result off
    void ApplyRuneFiltersResult(const List<std::string>& ids);
    void ClearFilters();
    void OnTapCollapseSection(const std::string& set);
    void OnToggleCollapseAll();
    void RefreshScrollViewUI(bool refetch, bool keepPosition);
    bool RuneSeenCheck(const Ptr<RuneItem_R39>& rune) const; // it is not new, or has been before the player's eyes
    void SetRuneSeen(const Ptr<RuneItem_R39>& rune);

    // ---- RuneActions: putting on, taking off, selling
    void OnClickSell(); // begins a sale; the player picks what goes
    void EquipRune(const Ref<RunePanelDetail_R39>& panel);
    void RemoveRune();                                                     // that of the chosen place
    static std::string DescribeSale(const List<Ptr<RuneItem_R39>>& runes); // what is lost
    static int64_t PriceOf(const List<Ptr<RuneItem_R39>>& runes);

    // Parts of the template
    Ref<MultiViewScrollerController> scroller;
    Ref<SceneObject> buffSlots, skillSlots, slotTemplate;
    Ref<RunePanelDetail_R39> selectedRunePanelDetailScript, equipedRunePanelDetailScript;
    Ref<BeltRuneCurrencyController_R39> runeCurrencyController;
    Ref<SceneObject> inuseMark, newMark, filtersMark, filtersButton, collapseButton, moreRoomSign, switchButton, nothingToShow;
    Ref<RoomCounter> room;
    Ref<Text> newLabel, switchLabel, nothingWords;
    Ref<Button> sellButton;
    Ref<UITweenController> equipTween;
    Ref<SellRunePanel_R39> sellRunePanel;
    Ref<SceneObject> confirmRoot;
    Ref<ReplaceRunePanel_R39> replaceRunePanel;
    Ref<RemoveRunePanel_R39> removeRunePanel;
    Ref<UITweenController> confirmShowTween, confirmHideTween, replaceTween, removeTween, removedTextTween;
    Ref<UITweenController> sellShowTween, sellHideTween, soldTween;
    Ref<Text> soldLabel;

    Ptr<RuneFilterManager_R48> runeFilterManagerR48;

private:
    using Runes = List<Ptr<RuneItem_R39>>;
    RuneType Kind() const { return skillRuneInventory ? RuneType::Skill : RuneType::Buff; }
    void UpdateUiWhenSwitchInventory();
    void UpdateScreenTitle() const;
    void ShowTutorial() const;
    void UpdateBeltSlot(const std::string& chosen);
    void OnSelectSlot(const std::string& slotId);
    void FilterRuneBySlot();
    void ShowSlotPanel();
    void RedrawSlots();
    void UpdateRuneLimit();
    void Select(const Runes& runes);
    void UpdateListRuneSelect(const Ptr<RuneItem_R39>& rune);
    void ShowSelection();
    void OnRuneDetalAction(Ref<RunePanelDetail_R39> panel, RunePanelDetail_R39::DETAIL_RUNE_ACTION action);

    void OnRuneDataUpdated();
    void OnRuneEquipOrUnequip(const Ptr<RuneItem_R39>& rune, bool isEquip);
    void OnUpgradeRune(bool success);

    Runes FilterRuneItems(const Runes& runes, bool inUse, bool isNew) const;
    void SetupBuffRuneSectionData();
    void RefreshBuffRuneScrollViewUI(bool refetch, bool keepPosition);
    void RefreshSkillRuneScrollViewUI(bool refetch, bool keepPosition);
    void ShowRows(const List<Ptr<ScrollerDataBase>>& rows, bool keepPosition);
    void CountNew(const Runes& runes);
    void AddRows(const Runes& runes, bool isOdd, List<Ptr<ScrollerDataBase>>& rows);
    void OnDataPopulateCallback(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell);
    void UpdateToggleFilterButton();
    void UpdateNewFilterValue(int count);
    void UpdateSellAllButtonStatus();
    void SeenRuneItem(const Ptr<RuneItem_R39>& rune);
    void SetRuneSeen(); // all that have been before the player's eyes

    void OnSellRune();
    void ShowRuneConfirm(CONFIRM_TYPE type);
    void HideRuneConfirm(bool success);
    void HideSellRunePanel(bool success);
    Routine EndSale(bool success);
    void UpdateUiWhenShowSellPanel(bool shown);
    void UpdateDetailPanelAffterEquip(const Ptr<RuneItem_R39>& rune);
    void UpdateDetailPanelAffterUnequip(const Ptr<RuneItem_R39>& rune);
    Routine ShowReplacement();
    Routine ShowRemoval();
    void OnDustRuneCallback(bool success) { HideRuneConfirm(success); }

    bool skillRuneInventory = false; // shows those
    Ptr<BeltItem_R39> beltItem;
    Ref<RosterSuperStarBeltController> rosterBeltCtl;
    Ptr<WrestlerItem> currentWrestler;
    List<Ref<BeltSlotTileController_R39>> listSlotTilte; // in the order of the places
    Ref<BeltSlotTileController_R39> selectedSlotTile;
    Runes lstSelectedRune; // one at most, unless some are being sold
    List<std::string> RuneSelectedIds;
    bool isMultipleSelect = false;
    CONFIRM_TYPE currentConfirmObj = CONFIRM_TYPE::NONE;
    bool isReplaseRune = false; // the rune that is being put on takes the place of another

    std::string slotIdFilter;
    bool isActiveInUseFilter = false, isActiveNewFilter = false;
    std::unordered_set<std::string> filterRuneResult; // of the filter screen; empty without one

    Runes allRuneData, listSkillRune;                                    // buff runes and skill runes, as they were last read
    Map<std::string, Ptr<RuneInventorySectionData>> buffRuneSectionData; // by set, in the order of the table
    int currentShowingRuneCount = 0;
    List<std::string> listNewWithCurrentFilter;
    Runes m_RuneSeenLst; // new ones that the player has had before his eyes
};
