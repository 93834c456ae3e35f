#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "campaign/Book_R46.h"
#include "campaign/ChapterManager.h"
#include "campaign/PVEManager_R46.h"
#include "core/ZQXUtils.h"
#include "engine/core/Guard.h"
#include "net/events/CampaignEvents.h"
#include "net/ICMultiplayer.h"

// What the server says about the player's way through the campaign, and about its own books.

using Type = ICMPMessageType;

static PVEManager_R46& Books() { return *PlayerInfoScript::Instance()->SaveData->PVEManager_R46; }

// The first replies come while the game still starts. They name chapters and quests, whose rows have to be there.
static bool CanTakeCampaign()
{
    const bool hasPlayer = !SpindleSessionManager::HasInstance() || SpindleSessionManager::Instance()->IsPlayerDataInitDone;
    return hasPlayer && (!ChapterManager::HasInstance() || ChapterManager::Instance()->initDone);
}

enum class Progress { Arrived, Failed };
static void EndWait(Progress progress)
{
    const Ref<SpindleStartUpScene>& start = SpindleStartUpScene::Instance();
    if (!start) return;
    start->ShouldWaitForPVEData = false;
    start->PVEDataError = progress == Progress::Failed;
}

static Routine ApplyProgress(Value record)
{
    if (!CanTakeCampaign()) co_await Until(&CanTakeCampaign);
    const bool isRead =
        record.IsMap() && Guarded("the campaign's progress", [&] { PlayerInfoScript::Progress().DeserializePVEProgress(record); });
    EndWait(isRead ? Progress::Arrived : Progress::Failed);
    if (!isRead) co_return;
    ZQXUtils::ClearMem();
    ICMultiplayerEvent::onParsePVEProgressDone();
}

static void ProcessGetPVEProgress(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) EndWait(Progress::Failed);
    else ICMultiplayer::Instance()->StartRoutine(ApplyProgress(data.Current()));
}

static Routine ApplyBooks(Value books)
{
    if (!CanTakeCampaign()) co_await Until(&CanTakeCampaign);
    Books().PopulateData(books);
}

static void GetNewPveDataHandle(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) != 0) Books().IsRequestGetData = false;
    else if (data.Current().IsList()) ICMultiplayer::Instance()->StartRoutine(ApplyBooks(data.Current()));
}

static void GetNewPveProgressHandle(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) == 0 && data.Current().IsList()) Books().PopulateProgress(data.Current());
}

static void UpdateNewPVEProgressHandle(Type type, MessageCursor data)
{
    const bool isAccepted = ICMultiplayer::CodeOf(type) == 0;
    if (isAccepted && data.Current().IsMap()) {
        const auto book = New<BookProgress_R46>();
        book->ParseData(data.Current());
        Books().CountFreeTicket(*book);
        PVEUtils_R46::UpdatePVEProgress(book);
        if (TopMenuTitleBarController::HasInstance()) TopMenuTitleBarController::Instance()->UpdateChapterBestScore();
    }
    ICMultiplayerEvent::OnUpdateNewPveProgress_R46(isAccepted);
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::GET_PVE_PROGRESS, ProcessGetPVEProgress);
    hub.On(Type::GET_NEW_PVE_DATA_R46, GetNewPveDataHandle);
    hub.On(Type::GET_NEW_PVE_PROGRESS_R46, GetNewPveProgressHandle);
    hub.On(Type::UPDATE_NEW_PVE_PROGRESS, UpdateNewPVEProgressHandle);
});
