/*
 * Shows the current mission list as tiles, with a row of checkmarks and the bag that enough
 * finished missions pay. Opening the screen asks the server for the list, and the answer arrives
 * through the manager's OnRewardUpdate event; gaining focus draws what the manager already holds.
 * Both ways end in the private OnRewardUpdate, which redraws picture, checkmarks and tiles
 * together. OpenBag and ShowBagPicture are static and work from the arguments alone.
 */
#include "events/missions/MissionMainController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/missions/MissionManager.h"
#include "events/missions/MissionTileController.h"
#include "events/missions/MissionTiles.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagInfo.h"
#include "gacha/GrabBagModalScript.h"
#include "ui/PlaySound.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

using Screen_ = MissionMainController;

DESCRIBE(MissionMainController)
{
    TEMPLATE("Prefabs/frontEnd_mission_main");
    FIELDS(completionRewardText, progressGroup, missionTile, missionListGrid, progressCheckmarks)
    OPTIONAL_FIELDS(rewardNameText, rewardImage, showClaimTween, hideClaimTween, CheckMarkSound)
    BUTTONS(OnClickClaimGrabBag)
}

void Screen_::OnEnabled() { Follow(this, MissionManager::Instance()->OnRewardUpdate, &Screen_::OnRewardUpdate); }

Routine Screen_::PushRoutine(Ptr<ScreenInfo> info)
{
    // Forgets what was shown last, so that the first update plays a claim tween whichever state it
    // finds.
    m_wasFull.reset();
    // The picture stays off until ShowBagPicture has its texture, so no picture of an earlier bag
    // is seen meanwhile.
    Switch(rewardImage, false);
    PlayerInfoScript::State().SetFactionFeudBattleMode(false);
    MissionManager::Instance()->GetMissionsNow();
    return UIScreen::PushRoutine(std::move(info));
}

void Screen_::OnFocus()
{
    Refresh();
    UIScreen::OnFocus();
}

void Screen_::Refresh() { OnRewardUpdate(MissionManager::Instance()->currentMissionInfo()); }

bool Screen_::IsAnyTileWaitingForServerCallback() const
{
    return tileCtrls.Any([](const Ref<MissionTileController>& tile) { return tile && tile->isWaitingForServerCallback(); });
}

void Screen_::OnRewardUpdate(const Ptr<MissionRewardInfo>& info)
{
    // The info is null until the first answer has come. Redrawing while a tile waits could change
    // or remove that tile under its own request.
    if (!info || IsAnyTileWaitingForServerCallback()) return; // that tile's own answer refreshes the screen
    ShowBagPicture(*info, rewardNameText, rewardImage);
    UpdateCompletionProgress(info->Progress, !info->RewardID.empty());
    UpdateMissionList(info->Missions);
}

void Screen_::ShowBagPicture(const MissionRewardInfo& info, const Ref<Text>& name, const Ref<Image>& picture)
{
    const Ptr<GrabBagData> bag = GrabBagDataManager::Instance().GetData(info.RewardID);
    Write(name, bag ? ZQXLocalization::Get(bag->DisplayName) : "");
    if (!bag) Switch(picture, false);
    if (!bag || !picture || bag->BagTexture.empty()) return;
    // The image is switched on only when the texture has arrived. The lambda copies the reference,
    // because the parameter itself may be gone by then.
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(
        bag->BagTextureStore, picture, [picture](const Ptr<Texture>&) { Switch(picture, true); });
}

void Screen_::UpdateCompletionProgress(int count, bool hasBag)
{
    Write(completionRewardText, ZQXLocalization::Get("!!QUEST_REWARD_COMP"));
    for (int i = 0; i < progressCheckmarks.Count(); ++i) Switch(progressCheckmarks[size_t(i)], i < count);
    // The number of checkmarks in the template decides what is enough, not TotalMission. With
    // three marks, a count of 2 lights the first two, and a count of 3 makes the bag full if there
    // is one.
    const bool isFull = hasBag && count >= progressCheckmarks.Count();
    // Sound and tween belong to a change of state, so repeated updates stay quiet. An empty
    // m_wasFull equals neither true nor false and therefore passes.
    if (std::exchange(m_wasFull, isFull) == isFull) return;
    if (isFull) PlaySound(CheckMarkSound);
    PlayTween(isFull ? showClaimTween : hideClaimTween);
}

// ---- The missions

void Screen_::UpdateMissionList(const List<Ptr<MissionInfo>>& missions)
{
    // Tiles are matched to the missions: each is populated again, but only new ones play the
    // insert tween. A tile that is no longer needed is destroyed after its remove tween, not
    // before, or the tween would have nothing to move.
    MatchTiles(
        tileCtrls, missions, missionTile, missionListGrid,
        [](MissionTileController& tile, const Ptr<MissionInfo>& mission, bool isNew) {
            tile.Populate(mission);
            if (isNew) tile.PlayInsertTween();
        },
        [](MissionTileController& tile) { tile.PlayRemoveTween([gone = Ref(&tile.GetObject())] { DestroySoon(gone); }); });
}

void Screen_::ShowGrabBagInfo(bool autoClaim)
{
    if (const Ptr<MissionRewardInfo>& info = MissionManager::Instance()->currentMissionInfo())
        OpenBag(*info, progressCheckmarks.Count(), completionRewardText->GetText(), autoClaim);
}

void Screen_::OpenBag(const MissionRewardInfo& info, int needed, const std::string& words, bool autoClaim)
{
    const Ptr<GrabBagData> row = GrabBagDataManager::Instance().GetData(info.RewardID);
    if (!row) return;
    const Ptr<GrabBag> bag = New<GrabBag>();
    bag->Populate(row->ID, row, 1);
    const bool isDone = info.Progress >= needed;
    // Automatic claiming needs both the wish and the finished missions: with 2 of 3 done the bag
    // opens just to be looked into, even if autoClaim is true.
    UIManager::Instance()->QueuePush("frontEnd_grabBag",
        New<ScreenInfo>(ScreenInfo{{"grabbag_mode", GrabBagMode::MissionReward}, {"grabbag_auto_claim", autoClaim && isDone},
            {"grabbag_progress_description", words}, {"grabbag_reward_available", isDone}, {"grabbag_progress", info.Progress},
            {"grabbag", GrabBagInfo::OfAvailable(bag)}}));
}
