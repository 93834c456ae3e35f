#include "app/profile/inventory/InventoryOpenController.h"

#include "core/InputLock.h"
#include "engine/core/Format.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagInfo.h"
#include "gacha/LootReports.h"
#include "ui/stack/UIManager.h"

DESCRIBE(InventoryOpenController) {}

void InventoryOpenController::GrabBag(const Ptr<::GrabBag>& bag, int league, bool isFreeBag)
{
    if (bag) Instance()->StartRoutine(Instance()->DoOpenGrabBag(bag, league, isFreeBag));
}

Routine InventoryOpenController::DoOpenGrabBag(Ptr<::GrabBag> bag, int league, bool isFreeBag)
{
    const auto report = [&](const std::string& step) {
        if (isFreeBag) LKAnalyticsManager::SendFreeBagTrackLog(bag->ID, "DoOpenGrabBag", step);
    };
    struct Lock { // also given back when a step fails
        InventoryOpenController& self;
        ~Lock() { self.SetInputLock(false); }
    };
    const bool isFirst = !mInputLock; // a second one must not close the screen below
    SetInputLock(true);
    const Lock lock{*this};
    report("SetInputLock");

    UIManager& screens = *UIManager::Instance();
    if (const Ref<UIScreen> top = screens.TopScreen(); isFirst && top && top->m_PrefabShortName == "frontEnd_inventory_modal")
        screens.QueuePop();
    co_await Until([] { return UIManager::Instance()->IsIdle(); });
    report("ScreenReady");

    const Ptr<GrabBagInfo> info = GrabBagInfo::OfUnclaimed(bag);
    report(Format("SetUnclaimedGrabBag::{0}", info->availableCount()));
    const Ptr<ScreenInfo> parameters = New<ScreenInfo>(ScreenInfo{{"grabbag", info}});
    if (league > 0) parameters->Add("CurrentLeagueID", league);
    report(Format("OpenGrabBagModal::{0}", league));
    UIManager::Instance()->QueuePush("frontEnd_grabBag", parameters);
    report("DisableInputLock");
}

void InventoryOpenController::SetInputLock(bool locked)
{
    if (mInputLock == locked) return;
    mInputLock = locked;
    if (locked) InputLock::Lock();
    else InputLock::Unlock();
}

void InventoryOpenController::OnDestroyed()
{
    SetInputLock(false);
    ZQXSingleton::OnDestroyed();
}
