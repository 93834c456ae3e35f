#include "factions/headquarters/FactionHeadOfficeController.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "engine/core/Json.h"
#include "engine/system/Preferences.h"
#include "factions/FactionEvents.h"
#include "factions/headquarters/FactionHeadOfficeGiftBagController_r23.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/headquarters/FactionRooms.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "ui/PlaySound.h"
#include "ui/stack/UIManager.h"

DESCRIBE(FactionHeadOfficeController)
{
    FIELDS(panel)
    BUTTONS(Populate, OnCollectionProgressClicked, OnOpenGiftBagClicked, OnOpenLockboxDetailClicked)
}

static FactionHeadOfficeLockboxData& OwnPoints()
{
    FactionManager::MakeInstance();
    return FactionManager::Instance()->PlayerFaction->lockboxData;
}

LockboxPanel::Lockbox FactionHeadOfficeController::OwnLockbox()
{
    return LockboxJobManagerR23::GetCurrentLockBoxData(OwnPoints().LockBoxPoint, OwnPoints().UserPoint, /*isOtherFaction=*/false);
}

void FactionHeadOfficeController::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onProcessHeadOfficeStateChanged, &FactionHeadOfficeController::CheckUpdatePoint);
    EverySecond(this, &FactionHeadOfficeController::ShowState);
}

void FactionHeadOfficeController::Populate()
{
    panel->Reset();
    PlayerInfoScript::Player().lastLockboxPoint = OwnPoints().LockBoxPoint;
    ShowState();
}

// How far he has come, for as long as the bag waits.
static void KeepProgress(const FactionLockBoxInfoData& row)
{
    const Value kept =
        ValueMap{{"faction_lockbox_name", row.ID}, {"tier_achieved", std::to_string(row.GetCurrentTier(OwnPoints().LockBoxPoint))},
            {"points_scored", OwnPoints().UserPoint}, {"rewards_claimed", false}};
    Preferences::SetText(LockboxJobManagerR23::lockboxKey, Json::Write(kept));
    Preferences::Save();
}

void FactionHeadOfficeController::ShowState()
{
    const LockboxPanel::Lockbox lockbox = OwnLockbox();
    panel->Show(lockbox, OwnPoints().LockBoxPoint, OwnPoints());
    if (lockbox && lockbox->lockboxState == LockBoxState::COLLECTION && !Preferences::Has(LockboxJobManagerR23::lockboxKey))
        KeepProgress(*lockbox->currentLockboxData);
}

// Fewer than before: another lockbox has begun.
void FactionHeadOfficeController::CheckUpdatePoint()
{
    LKPlayerData& player = PlayerInfoScript::Player();
    const int points = OwnPoints().LockBoxPoint, before = std::exchange(player.lastLockboxPoint, points);
    if (before < 0 || points < before) player.lastUserPoint = OwnPoints().UserPoint;
    if (before < 0 || points <= before) return;
    const LockboxPanel::Lockbox lockbox = OwnLockbox();
    if (!lockbox || !FactionHeadOfficeUIManager::IsOpen()) return;
    KeepProgress(*lockbox->currentLockboxData);
    panel->Celebrate(lockbox, before, points);
}

// ---- Taps

void FactionHeadOfficeController::OnCollectionProgressClicked()
{
    const LockboxPanel::Lockbox lockbox = OwnLockbox();
    if (!lockbox) return;
    if (lockbox->lockboxState == LockBoxState::COLLECTION) OnOpenGiftBagClicked();
    else OnOpenLockboxDetailClicked();
}

void FactionHeadOfficeController::OnOpenLockboxDetailClicked()
{
    constexpr int kLockboxTab = 1;
    if (UIManager::Instance()->IsIdle())
        UIManager::Instance()->QueuePush("frontEnd_allianceDetail",
            New<ScreenInfo>(ScreenInfo{{"faction", AllianceManager::Instance()->PlayerAlliance}, {"openTab", kLockboxTab}}));
}

void FactionHeadOfficeController::OnOpenGiftBagClicked()
{
    PlaySound("Sounds/Click");
    OpenGiftBag(OwnLockbox(), OwnPoints().LockBoxPoint, OwnPoints().UserPoint, /*isOwn=*/true);
}

// Between two lockboxes it shows what the next one will hold.
void FactionHeadOfficeController::OpenGiftBag(const LockboxPanel::Lockbox& lockbox, int points, int ownPoints, bool isOwn)
{
    using GiftBag = FactionHeadOfficeGiftBagController_r23;
    if (!lockbox || !UIManager::Instance()->IsIdle()) return;
    Ptr<FactionLockBoxInfoData> row = lockbox->currentLockboxData;
    const bool isBetween = lockbox->lockboxState == LockBoxState::ELIGIBLE || lockbox->lockboxState == LockBoxState::WAIT_FOR_NEXT_LOCKBOX;
    if (isOwn && isBetween) {
        const auto line = FactionLockBoxInfoDataManager::Instance().GetLockboxTimeline();
        if (const int next = lockbox->LockboxTimeLineID + 1; next < line.Count()) row = line[size_t(next)].lockboxInfo;
    }
    const int tier = isOwn && isBetween ? 0 : row->GetCurrentTier(points);
    const bool mayCollect =
        isOwn && !isBetween && tier > 0 && ownPoints > 0 && (tier == row->maxTier || lockbox->lockboxState == LockBoxState::COLLECTION);
    UIManager::Instance()->QueuePush(GiftBag::templateName, New<ScreenInfo>(ScreenInfo{{GiftBag::kLockbox, row}, {GiftBag::kTier, tier},
                                                                {GiftBag::kTiers, row->maxTier}, {GiftBag::kMayCollect, mayCollect}}));
}
