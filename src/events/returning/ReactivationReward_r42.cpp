#include "events/returning/ReactivationReward_r42.h"

#include "app/home/HomeVisit.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SpindleSessionManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/scene/Instantiate.h"
#include "gacha/GrabBagMessages.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "net/ICMultiplayer.h"
#include "net/LarkspurErrorCode.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(ReactivationReward_r42)
{
    TEMPLATE("Prefabs/frontEnd_reactivation_r42");
    FIELDS(rewardTile, rewardContainer)
    OPTIONAL_FIELDS(audioShowPopup)
    BUTTONS(CloseAndCheckedReactivation)
}

// For the rest of this run.
static void ForgetReturn()
{
    if (SpindleSessionManager::HasInstance() && SpindleSessionManager::Instance()->SCSUserAttributes)
        SpindleSessionManager::Instance()->SCSUserAttributes->isShowReactivation = false;
}

Routine ReactivationReward_r42::PushRoutine(Ptr<ScreenInfo> info)
{
    PlaySound(audioShowPopup);
    Empty(rewardContainer);
    if (info)
        for (const Ptr<RewardEntry>& reward : info->TryGet<List<Ptr<RewardEntry>>>("rewardEntries")) {
            const Ref<RewardTileScript> tile = Instantiate(rewardTile, rewardContainer)->GetComponentBelow<RewardTileScript>();
            tile->Populate(reward);
            tile->SetAmountText("x" + ZQXLocalization::GetFormattedNumber(reward->Amount));
        }
    return UIScreen::PushRoutine(std::move(info));
}

void ReactivationReward_r42::CloseAndCheckedReactivation()
{
    ForgetReturn();
    CloseScreen();
}

// ---- What the server gives: a list of records, each as JSON

static void OnPresent(ICMPMessageType type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) {
        const int code = ICMultiplayer::CodeOf(type);
        SimplePopupController::Instance()->ShowServerErrorMessage(
            ZQXLocalization::Get("!!SERVER_ERROR"), TranslateErrorCode(code), std::to_string(code));
        return ForgetReturn();
    }
    List<Ptr<RewardEntry>> rewards;
    if (data.Current().IsList())
        for (const Value& text : data.Current().List())
            Guarded("a present for a returning player",
                [&] { rewards.Add(GrabBagOpenDataToRewardEntry(GrabBagOpenData(Json::Parse(text.To<std::string>())))); });
    UIManager::Instance()->QueuePush(ReactivationReward_r42::kShortName, New<ScreenInfo>(ScreenInfo{{"rewardEntries", rewards}}));
    HomeVisit::HasTold(ReactivationReward_r42::kShortName);
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) { hub.On(ICMPMessageType::OPEN_REACTIVATION, OnPresent); });
