#include "items/posters/MomentPosterInventoryController_R57.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/EngineUtils.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/ItemEvents.h"
#include "items/posters/MomentPosterDetailController_R57.h"
#include "items/posters/MomentPosterInventoryRows.h"
#include "items/posters/MomentPosterItem.h"
#include "items/posters/MomentPosterSections.h"
#include "items/posters/MomentPosterTileScript_R57.h"
#include "social/DeepLinkTarget.h"
#include "social/JumpSteps.h"
#include "superstars/roster/RosterInventoryController.h"
#include "ui/lists/DropDownMenu.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

#include <algorithm>

DESCRIBE(MomentPosterInventoryController_R57)
{
    FIELDS(scroller, filterMenu, filterText, momentCoinText, sortArrow, momentCoinTarget, momentCoinIcon)
    BUTTONS(OnClickReserveButton, OnClickSelectMomentPosterFilterTypeOpen, OnClickMomentCoin, OnClickBoostsButton)
}

// Toasts lead here. "moment_poster/ID" leads on to that one, once the player knows what posters are.
static Routine OpenPage(DeepLink link)
{
    const bool isKnown = Preferences::Has("firstTimeMomentPoster");
    if (!FindOnStack<RosterInventoryController>()) co_await Jump::ToMenu(MenuType::Roster);
    co_await Jump::Shows<RosterInventoryController>();
    FindOnStack<RosterInventoryController>()->DeepLinkClickMomentTab();
    using Detail = MomentPosterDetailController_R57;
    const Ptr<MomentPosterItem> poster =
        PlayerInfoScript::Resources().MomentPosters.Find([&](const Ptr<MomentPosterItem>& one) { return one->ID == link.Part(0); });
    if (poster && isKnown)
        co_await Jump::ToScreen("momentPoster_Detail_Popup",
            New<ScreenInfo>(ScreenInfo{{Detail::Moment_Poster_Info, poster}, {Detail::GotoFromDeepLink, true}}));
}
static const DeepLinkTarget s_link("moment_poster", &OpenPage, DeepLinkTarget::Location::MomentPoster);

static LKPlayerData& Player() { return PlayerInfoScript::Player(); }
static LKResourceData& Owned() { return PlayerInfoScript::Resources(); }
static int64_t MomentCoins() { return Owned().GetCurrencyAmount(GameConstants::MOMENT_COIN_ID); }

void MomentPosterInventoryController_R57::OnCreated() { Instance = this; }

// Whoever comes here at once is sooner than the home, which asks for the posters.
void MomentPosterInventoryController_R57::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onMomentPostersReplaced, &MomentPosterInventoryController_R57::OnPostersReplaced);
    if (PlayerInfoScript::HasInstance() && Owned().MomentPosters.empty()) Owned().GetMomentPosters();
}

void MomentPosterInventoryController_R57::OnDestroyed()
{
    if (m_rows.empty() || !PlayerInfoScript::HasInstance()) return; // the page was never opened
    Player().momentPosterSortType = mSelectFilterType;
    Player().momentPosterDecendingSort = isDecendingSort;
    PlayerInfoScript::Instance()->SaveLK();
}

// ---- The list

static std::string TitleOf(MomentPosterFilterType type)
{
    constexpr const char* kTitles[] = {"!!R57_RARITY_TITLE", "!!R57_TIER_TITLE", "!!R57_LEVEL_TITLE"}; // by type
    return ZQXLocalization::Get(kTitles[int(type)]);
}

void MomentPosterInventoryController_R57::Populate(bool shouldReverse)
{
    mSelectFilterType = Player().momentPosterSortType;
    isDecendingSort = Player().momentPosterDecendingSort;
    List<DropDownMenu::Choice> choices;
    for (MomentPosterFilterType type : All<MomentPosterFilterType>()) choices.Add({int(type), TitleOf(type)});
    filterMenu->Fill(
        choices, int(mSelectFilterType), Bind(this, &MomentPosterInventoryController_R57::OnClickSelectMomentPosterFilterType));
    Write(filterText, TitleOf(mSelectFilterType));
    sortArrow->SetLocalEulerAngles({0, 0, isDecendingSort ? 0.0f : 180.0f});
    Write(momentCoinText, EngineUtils::FormatTruncateLargeNum(double(MomentCoins())));

    if (shouldReverse) std::reverse(Owned().MomentPosters.begin(), Owned().MomentPosters.end());
    const List<MomentPosterSection> sections = MomentPosterSection::GetAll(mSelectFilterType, isDecendingSort);
    const List<Ptr<MomentPosterItem>>& locked = sections.back().posters;
    const int all = Owned().MomentPosters.Count();
    m_rows.clear();
    AddRow<MomentPosterTitleSectionData>()->title =
        ZQXLocalization::Fill("!!R57_MOMENT_POSTER_INVENTORY_TOP_SECTION_TITLE", all - locked.Count(), all);
    for (const MomentPosterSection& section : sections) {
        if (section.posters.empty() || section.titleKey.empty()) continue;
        AddRow<MomentPosterSubTitleSectionData>()->title = ZQXLocalization::Get(section.titleKey);
        AddPosters(section.posters);
    }
    AddRow<MomentPosterTitleSectionData>()->title =
        ZQXLocalization::Fill("!!R57_MOMENT_POSTER_INVENTORY_BOTTOM_SECTION_TITLE", locked.Count());
    AddPosters(locked);
    scroller->SetData(m_rows);
    scroller->Reset(/*keepPosition=*/true);
}

template <class Row>
Ptr<Row> MomentPosterInventoryController_R57::AddRow()
{
    const Ptr<Row> row = New<Row>();
    row->DataPopulateCallback = Bind(this, &MomentPosterInventoryController_R57::PopulateCell);
    m_rows.Add(row);
    return row;
}

void MomentPosterInventoryController_R57::AddPosters(const List<Ptr<MomentPosterItem>>& posters)
{
    Ptr<MomentPosterItemsScrollerData> row;
    for (const Ptr<MomentPosterItem>& poster : posters) {
        if (!row || row->posterItems.Count() == MomentPosterItemsScrollerData::kPosters) row = AddRow<MomentPosterItemsScrollerData>();
        row->posterItems.Add(poster);
    }
}

void MomentPosterInventoryController_R57::PopulateCell(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell)
{
    if (const auto view = cell->GetComponent<CellViewMomentPosterInventoryScroller>())
        view->SetData(As<MomentPosterInventoryScrollerData>(row), this);
}

void MomentPosterInventoryController_R57::RefreshOnFocus()
{
    for (const Ref<SceneObject>& cell : scroller->GetActiveCells())
        for (const auto& tile : cell->GetComponentsBelow<MomentPosterTileScript_R57>()) tile->RefreshOnFocus();
}

// ---- Order

void MomentPosterInventoryController_R57::OnClickReserveButton()
{
    Player().momentPosterDecendingSort = !isDecendingSort;
    Populate(true);
}

void MomentPosterInventoryController_R57::OnClickSelectMomentPosterFilterTypeOpen()
{
    filterMenu->SetChosen(int(mSelectFilterType));
    filterMenu->Toggle();
}

void MomentPosterInventoryController_R57::OnClickSelectMomentPosterFilterType(int index)
{
    Player().momentPosterSortType = MomentPosterFilterType(index);
    Populate(false);
}

// ---- Moment coins

void MomentPosterInventoryController_R57::OnClickMomentCoin()
{
    UIToolTipController::Instance()->Show(momentCoinTarget, {},
        ZQXLocalization::Fill("!!R57_MOMENT_COIN_BALANCE_TOOLTIP", ZQXLocalization::GetFormattedNumber(MomentCoins())));
}

Vector2 MomentPosterInventoryController_R57::GetCoinIconPosition() const
{
    if (!momentCoinIcon) return {};
    const Vector3 place = momentCoinIcon->GetTransform().GetPosition();
    return {place.x, place.y};
}

void MomentPosterInventoryController_R57::OnFocus(const std::string& previousScreenShortName)
{
    if (Owned().shouldCheckAutoConvertMomentToken && previousScreenShortName == "momentPoster_Detail_Popup") CheckAutoConvertTokenToCoin();
}

void MomentPosterInventoryController_R57::CheckAutoConvertTokenToCoin()
{
    const List<LKResourceData::MomentTokenConvertInfo> surplus = Owned().GetRedundantMomentPosterTokens();
    if (!surplus.empty())
        UIManager::Instance()->QueuePush("convert_token_to_coin_popup_r57", New<ScreenInfo>(ScreenInfo{{"key_ListMomentToken", surplus}}));
    Owned().shouldCheckAutoConvertMomentToken = false;
}

void MomentPosterInventoryController_R57::OnClickBoostsButton()
{
    UIManager::Instance()->QueuePush(
        "frondEnd_BoostedSS_Inventory_Popup_R57", New<ScreenInfo>(ScreenInfo{{"Mode", MenuType::MomentPosterBoostedSSInventory}}));
}
