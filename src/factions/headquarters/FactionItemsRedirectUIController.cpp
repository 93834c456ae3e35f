#include "factions/headquarters/FactionItemsRedirectUIController.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "core/FactionR23Util.h"
#include "core/Follow.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudUIController_r47.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/headquarters/FactionTiersData.h"
#include "factions/headquarters/LockboxJobManagerR23.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "items/CurrencyData.h"
#include "social/DeepLinkManager.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using Place = FactionItemRedirectType;
using Screen = FactionItemsRedirectUIController;

DESCRIBE(FactionItemsRedirectEntry)
{
    TEMPLATE("Prefabs/Factions/ItemPlace");
    FIELDS(locationNameText, locationDescriptionText, goButton)
    BUTTONS(OnclickGo)
}
DESCRIBE(FactionItemsRedirectUIController)
{
    TEMPLATE("Prefabs/frontEnd_faction_items_redirect");
    FIELDS(entryTemplate, contentParent, ticketIcons, ticketValues, selectedFX, itemNameText, itemDescriptionText, noSource, viewModeObject)
    BUTTONS(SetSelectedToken, OnClickClose)
}

// ---- What is on now

static Ptr<FactionFeudData> RunningFeudForItems()
{
    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    return feuds && feuds->curState() == FactionFeudManager::Active ? feuds->curFactionFeud : nullptr;
}
// The last in the list that is open to the player.
static Ptr<RBEEventData> RunningContestForItems()
{
    Ptr<RBEEventData> running;
    if (!RBEManager::Instance()) return running;
    for (const Ptr<RBEEventData>& contest : RBEManager::Instance()->lastRBEEvents)
        if (contest->EventStatus() == RBE_STATUS::RUNING && !RBEManager::IsVIPLock(*contest)) running = contest;
    return running;
}
static Ptr<LockboxJobManagerR23::CurrentLockBoxData> ActiveLockboxForItems()
{
    const auto lockbox = LockboxJobManagerR23::GetCurrentLockBoxData(0, 0, /*isOtherFaction=*/true);
    return lockbox && lockbox->lockboxState == LockBoxState::ACTIVE ? lockbox : nullptr;
}

// ---- A place

void FactionItemsRedirectEntry::Populate(Place type, const Sources& sources)
{
    _cachedRedirectType = type;
    _cachedSourceData = sources;
    Write(locationNameText, ZQXLocalization::Get(type == Place::FactionFeud      ? "!!FACTION_ITEM_SOURCE_FACTION_FEUD_TITLE"
                                                 : type == Place::FactionRBEvent ? "!!FACTION_ITEM_SOURCE_RBEVENT_TITLE"
                                                                                 : "!!FACTION_HEADOFFICE_TITLE"));
    Switch(goButton, type != Place::HeadOfficeLockbox);
    EverySecond(this, &FactionItemsRedirectEntry::ShowTime);
}

std::string FactionItemsRedirectEntry::GetRange() const
{
    if (_cachedSourceData.empty()) return "";
    return Grouped(_cachedSourceData.front()->ValueMin) + "~" + Grouped(_cachedSourceData.back()->ValueMax);
}

void FactionItemsRedirectEntry::ShowTime()
{
    int64_t seconds = 0;
    std::string name;
    if (const Ptr<FactionFeudData> feud = RunningFeudForItems(); _cachedRedirectType == Place::FactionFeud && feud) {
        seconds = feud->endTime - TFUtils::EpochTime();
        name = ZQXLocalization::Get(feud->Name);
    } else if (const Ptr<RBEEventData> contest = RunningContestForItems(); _cachedRedirectType == Place::FactionRBEvent && contest) {
        seconds = RBEEventDataManager::SecondsUntilEventEnd(contest);
        name = contest->EventName();
    } else if (const auto lockbox = ActiveLockboxForItems(); _cachedRedirectType == Place::HeadOfficeLockbox && lockbox) {
        seconds = FactionR23Util::GetTimeLeft(lockbox->currentLockboxSchedule.CollectionTime);
    }
    if (seconds <= 0) return DestroySoon(&GetObject());
    const std::string time = FactionR23Util::BuildSeasonDaysString(uint32_t(seconds));
    switch (_cachedRedirectType) {
    case Place::FactionFeud:
        return Write(locationDescriptionText, ZQXLocalization::Fill("!!FACTION_ITEM_SOURCE_FACTION_FEUD_CONTENT", GetRange(), name, time));
    case Place::FactionRBEvent:
        return Write(locationDescriptionText, ZQXLocalization::Fill("!!FACTION_ITEM_SOURCE_RBEVENT_CONTENT", name, GetRange(), time));
    default: return Write(locationDescriptionText, ZQXLocalization::Fill("!!FACTION_CURRENCY_DETAILS_ENTRY_HEADOFFICE_CONTENT", time));
    }
}

void FactionItemsRedirectEntry::OnclickGo()
{
    if (_cachedRedirectType == Place::FactionRBEvent) return DeepLinkManager::Instance()->StartMenuTransition(MenuType::RBEEvent);
    const Ref<FactionHomeController_r47> home = FindOnStack<FactionHomeController_r47>();
    if (_cachedRedirectType == Place::FactionFeud && home) home->feudUIController->OnClickTray();
}

// ---- The screen

Routine Screen::PushRoutine(Ptr<ScreenInfo> info)
{
    FactionManager::MakeInstance();
    for (size_t i = 0; i < ticketIcons.size() && i < std::size(kFactionUpgradeItems); ++i) {
        const char* id = kFactionUpgradeItems[i].id;
        if (const Ptr<CurrencyData> item = CurrencyDataManager::Instance().GetData(id)) item->LoadTextureToImage(ticketIcons[i]);
        if (i < ticketValues.size()) Write(ticketValues[i], Grouped(FactionManager::Instance()->GetTokenCount(id)));
    }
    const Ptr<AllianceData> faction = info ? info->TryGet<Ptr<AllianceData>>("allianceData") : nullptr;
    Switch(viewModeObject, faction && faction->ID != AllianceManager::Instance()->PlayerAlliance->ID);
    SetSelectedToken(info ? info->TryGet<int>("selectedItem") : 0);
    co_await UIScreen::PushRoutine(info);
}

void Screen::SetSelectedToken(int item)
{
    if (item < 0 || item >= int(std::size(kFactionUpgradeItems))) return;
    for (int i = 0; i < selectedFX.Count(); ++i) Switch(selectedFX[size_t(i)], i == item);
    const auto& [id, name, description] = kFactionUpgradeItems[item];
    Write(itemNameText, ZQXLocalization::Get(name));
    Write(itemDescriptionText, ZQXLocalization::Get(description));

    Empty(contentParent);
    FactionInventorySourceDataManager& sources = FactionInventorySourceDataManager::Instance();
    const struct {
        Place place;
        FactionInventorySourceType type;
        bool isOn;
    } places[] = {
        {Place::HeadOfficeLockbox, FactionInventorySourceType::LockboxTier, bool(ActiveLockboxForItems())},
        {Place::FactionRBEvent, FactionInventorySourceType::FactionRBEEnd, bool(RunningContestForItems())},
        {Place::FactionFeud, FactionInventorySourceType::FactionFeudEnd, bool(RunningFeudForItems())},
    };
    bool hasAny = false;
    for (const auto& [place, type, isOn] : places) {
        const auto rows = sources.GetSourceDataByTypeForItem(id, type);
        if (!isOn || rows.empty()) continue;
        Instantiate(entryTemplate, contentParent)->GetComponent<FactionItemsRedirectEntry>()->Populate(place, rows);
        hasAny = true;
    }
    Switch(noSource, !hasAny);
}
