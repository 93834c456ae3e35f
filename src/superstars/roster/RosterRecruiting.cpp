// RosterInventoryController: recruiting, and the ways to those who are not there yet.
#include "superstars/roster/RosterInventoryController.h"

#include "analytics/LKAnalyticsTransaction.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/SCSManager.h"
#include "battle/rules/panels/EnforcerEquipController_R46.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/recruit/RecruitOffers.h"
#include "superstars/recruit/WrestlerRecruitSceneLoader.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/UIManager.h"

static LKResourceData& Owned() { return PlayerInfoScript::Resources(); }
static Ref<RosterSuperstarHubController> OpenHubScreen() { return UIManager::Instance()->TryGetScreen<RosterSuperstarHubController>(); }

// ---- Recruiting

void RosterInventoryController::OnNewSSPortraitClicked(Tile tile)
{
    if (tile->IsLocked() || !mSelectActive || mRecruitStarted || !tile->Wrestler) return;
    mRecruitedSSTile = tile;
    RecruitWrestler(tile->Wrestler->Form);
}

// The poster in hand that brings the superstar, or none.
Ptr<PosterData> RosterInventoryController::GetPosterDataByWresterData(const WrestlerData& wrestler)
{
    for (const auto& [poster, count] : Owned().Posters) {
        const Ptr<WrestlerData> recruit = poster && count > 0 ? poster->WrestlerToRecruit() : nullptr;
        if (recruit && recruit->ID == wrestler.ID) return poster;
    }
    return nullptr;
}

void RosterInventoryController::RecruitWrestler(const Ptr<WrestlerData>& wrestler)
{
    if (!wrestler || mRecruitStarted) return;
    mRecruitedPoster = GetPosterDataByWresterData(*wrestler);
    if (!mRecruitedPoster) mRecruitedPoster = PosterDataManager::Instance().GetPosterThatRecruitWrestler(wrestler->ID);
    if (!mRecruitedPoster) mRecruitedPoster = PosterDataManager::Instance().GetMostRarePoster(wrestler->GroupID()); // shards need none
    if (!mRecruitedPoster) return;

    mRecruitStarted = true; // until the answer, or until it is certain that none comes
    mSelectActive = false;
    const int shards = New<WrestlerItem>(wrestler, 0)->GetAmountOfShard();
    const auto answered = Bind(this, [shards](ThisClass& self, bool succeeded, const Value& reply) {
        if (const Ref<RosterSuperstarHubController> hub = OpenHubScreen(); succeeded && hub) hub->CountRecruitShardsDown(shards);
        self.WrestlerRecruitedCallBack(succeeded, reply);
    });
    if (TutorialController::IsFTUEComplete()) {
        Owned().RecruitWrestler(std::string(mRecruitedPoster->ID), answered);
    } else { // the server joins in when the first steps are done
        Owned().Wrestlers.Add(New<WrestlerItem>(wrestler, 0));
        Owned().RemovePosterLocal(mRecruitedPoster, 1, LKAnalyticsTransaction::Make("progression", "Superstar Recruit"));
        WrestlerRecruitedCallBack(true, {});
    }
    RegisterRecruitOffers(*wrestler);
}

void RosterInventoryController::WrestlerRecruitedCallBack(bool succeeded, const Value&)
{
    const Tile tile = std::exchange(mRecruitedSSTile, nullptr);
    if (succeeded) {
        if (const Ptr<WrestlerItem> owned =
                tile && tile->Wrestler ? Owned().GetWrestlerBySSGroupID(tile->Wrestler->Form->GroupID()) : nullptr)
            SetWrestlerLockStateR15(tile, owned);
        PlayerInfoScript::Instance()->SaveLK();
        PresentRecruit();
    }
    mSelectActive = true;
    mRecruitStarted = false;
    if (mMode == MenuMode::EnforcerSelect && enforcerController)
        enforcerController->Populate(slotList, enforcerController->currentChapterID, enforcerController->didJoinChapter, /*fromMap=*/false);
    if (TutorialController::IsFTUEComplete()) Populate();
}

void RosterInventoryController::PresentRecruit()
{
    const Ptr<WrestlerData> recruit = mRecruitedPoster->WrestlerToRecruit();
    manageWrestler = recruit ? Owned().GetWrestlerBySSGroupID(recruit->GroupID()) : nullptr;
    if (SCSManager::HasInstance()) {
        SCSManager::TrackSSCount();
        SCSManager::UpdateSCSData();
    }
    WrestlerRecruitSceneLoader::Reveal(mRecruitedPoster, /*isTriggerFromOpenGacha=*/false, Bind(this, &ThisClass::OnShowManageScreen));
    RefreshRoster();
}

// His own page, from which he was recruited.
void RosterInventoryController::ShowNewWrestlerPopup()
{
    const Ref<RosterSuperstarHubController> hub = OpenHubScreen();
    if (!hub) return;
    hub->OnFocus();
    hub->OnRecruitByShardSuccess();
}

// After his entrance the new one shows himself.
void RosterInventoryController::OnShowManageScreen()
{
    const Ptr<WrestlerItem> recruit = std::exchange(manageWrestler, nullptr);
    if (OpenHubScreen()) return ShowNewWrestlerPopup();
    if (!recruit || !FindOnStack<RosterInventoryController>()) return; // the player is elsewhere by now
    if (mMode != MenuMode::Inventory) return;                          // he is choosing, and can choose the new one, too
    mSelectActive = false;
    OpenHub(recruit);
}

void RosterInventoryController::SetNewSSAfterFuseUp(const Ptr<WrestlerItem>& fused)
{
    for (Ptr<WrestlerItem>& wrestler : mWrestlerList) {
        if (wrestler->Form->GroupID() != fused->Form->GroupID()) continue;
        wrestler = fused;
        return;
    }
}
