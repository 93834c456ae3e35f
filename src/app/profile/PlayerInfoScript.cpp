#include "app/profile/PlayerInfoScript.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/profile/PlayerReports.h"
#include "app/profile/PlayerRequests.h"
#include "app/signin/DeviceIdentity.h"
#include "app/startup/SpindleStartUpScene.h"
#include "campaign/PVEManager_R46.h"
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/system/Preferences.h"
#include "events/returning/RCManager_R55.h"
#include "events/SeasonEvents.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "pvp/LKTournamentPlayerData.h"
#include "superstars/model/WrestlerComparer.h"
#include "superstars/rows/XPTableData.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialDataManager.h"

DESCRIBE(PlayerInfoScript) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

PlayerInfoScript::PlayerInfoScript() : StateData(New<GameStateData>()) {}

PlayerLeagueManager& PlayerInfoScript::League() { return *Resources().GetPlayerLeagueManager(); }
PlayerSubscriptions& PlayerInfoScript::Subscriptions() { return *Player().Subscriptions; }

void PlayerInfoScript::OnCreated()
{
    Singleton::OnCreated();
    InitSaveData();
    using namespace ICMultiplayerEvent;
    onLeagueDataUpdated += Bind(this, [](PlayerInfoScript&) { League().CheckBadgeLeagueObjective(); });
    onObjectiveClaimFailed += Bind(this, [](PlayerInfoScript&) { League().OnObjectiveClaimFailed(); });
    onDailyMissionClaimFailed += Bind(this, [](PlayerInfoScript&) { League().OnDailyMissionClaimFailed(); });
}

void PlayerInfoScript::OnFrame()
{
    if (rcManager) rcManager->DoUpdate();
}

void PlayerInfoScript::OnAppPause(bool paused)
{
    if (paused) DidShowTorvoIntro();
}
void PlayerInfoScript::OnAppQuit() { DidShowTorvoIntro(); }

void PlayerInfoScript::InitSaveData()
{
    m_mayReplaceDocument = false;
    SaveData = New<PlayerSaveData>();
    SaveData->version = PlayerSaveData::PLAYERINFO_VERSION;
    SaveData->PlayerData->PlayerName = LoadPlayerName();
    if (SaveData->PlayerData->PlayerName.empty()) GenerateNewPlayerName();
}

// ---- The name of this device or account

std::string PlayerInfoScript::LoadPlayerName() { return DeviceIdentity::Load(); }

void PlayerInfoScript::GenerateNewPlayerName()
{
    Player().PlayerName = Random::Guid();
    SavePlayerName();
}

void PlayerInfoScript::SavePlayerName() { DeviceIdentity::Save(Player().PlayerName); }
void PlayerInfoScript::ResetPlayerName() { DeviceIdentity::Reset(); }

void PlayerInfoScript::SaveAnalyticsRepopulate(bool repopulate)
{
    if (repopulate) Preferences::SetInt(DO_ANALYTICS_REPOPULATE, 1);
    else Preferences::Delete(DO_ANALYTICS_REPOPULATE);
}
bool PlayerInfoScript::LoadAnalyticsRepopulate() { return Preferences::GetInt(DO_ANALYTICS_REPOPULATE) != 0; }

// ---- Loading

static Value FieldOf(const Value& map, std::string_view key)
{
    const Value* value = map.IsMap() ? map.Find(key) : nullptr;
    return value ? *value : Value();
}

Value PlayerInfoScript::GetClientDataFromDict(const Value& gameData, Value& playerData)
{
    playerData = FieldOf(gameData, "player_data");
    if (playerData.IsMap()) Player().SetRankXP(TFUtils::LoadLong(playerData, "RankXP"));
    return FieldOf(playerData, "client_data");
}

Value PlayerInfoScript::GetAllianceDataFromDict(const Value& gameData)
{
    const Value alliance = FieldOf(gameData, "syndicate_data");
    return alliance.IsMap() ? alliance : Value();
}

bool PlayerInfoScript::Load(const Value& gameData)
{
    PlayerInfoScript& self = *Instance();
    self.m_mayReplaceDocument = false;
    bool loaded = false;
    try {
        self.ReadProfile(gameData);
        loaded = true;
    } catch (const std::exception& error) {
        LogError("The profile cannot be read, so it will not be saved: " + std::string(error.what()));
    }
    LKPlayerData& player = Player();
    player.RankXPTable = XPTableDataManager::Instance().GetData("PlayerRank");
    player.RefreshRankXpData();
    if (Resources().HasPlayerLeagueManager()) League().ReadCacheOfPlayer();
    self.m_mayReplaceDocument = loaded && FieldOf(FieldOf(gameData, "player_data"), "client_data").IsText();
    if (loaded && !self.m_mayReplaceDocument) LogWarning("The server sent no saved profile, so none is saved in this session.");
    self.IsInitialized = true;
    if (loaded && player.MoveDailyBagTime()) self.SaveLK();
    return loaded;
}

void PlayerInfoScript::ReadProfile(const Value& gameData)
{
    Value player;
    const Value saved = GetClientDataFromDict(gameData, player);
    if (const std::string text = saved.IsText() ? saved.Text() : ""; !text.empty()) {
        Value document;
        if (!Json::TryParse(text, document) || !document.IsMap()) throw FormatError("the saved document is damaged");
        if (TFUtils::LoadInt(document, "PlayerInfoVersion", 1) > 0) SaveData->LoadFromDict(document);
    }
    if (player.IsMap()) SaveData->LoadFromDict_New(player);
    SaveData->version = PlayerSaveData::PLAYERINFO_VERSION;
    Player().LoginFromPortal = TFUtils::LoadBoolAsInt(gameData, "portal_login", 0);
}

void PlayerInfoScript::InitNewSaveFile(const Ptr<PlayerSaveData>& data)
{
    PlayerSaveData& save = data ? *data : *Instance()->SaveData;
    TutorialDataManager::Instance().ResetBlockCompletion();
    LKPlayerData& player = *save.PlayerData;
    player.MultiplayerPlayerName.clear();
    player.SetSelectedWrestlerID("");
    player.SelectedConsumableIDs.clear();
    player.SelectedDifficulty = 0;
    player.SetRankXP(0);
    player.SetTimeForCreation();
    player.SetTimeForLevelUp();
    player.SetTimeForFTE();
    LKAnalyticsManager::TrackPlayerLevelup(1, 0);
    save.PVEProgressionData->LastActiveQuest = "Start";
    save.ResourcesData->WrestlerSorts.Add(New<SortEntry>(SortTypeEnum::Level));
    save.TournamentData->CurrentChapter = "Unranked";
}

// ---- Saving

bool PlayerInfoScript::IsReady() { return SpindleStartUpScene::IsReady(); }

void PlayerInfoScript::SaveLK(Callback<> onComplete)
{
    if (!TutorialController::Instance()) return;
    if (TutorialController::IsFTUEComplete() && IsInitialized) DoSaveLK(std::move(onComplete));
    else if (onComplete) StartRoutine(RunLater(std::move(onComplete)));
}

void PlayerInfoScript::SaveLKForTutorialBlockComplete(Callback<> onComplete) { DoSaveLK(std::move(onComplete)); }

void PlayerInfoScript::DoSaveLK(Callback<> onComplete)
{
    if (!m_mayReplaceDocument) {
        if (onComplete) StartRoutine(RunLater(std::move(onComplete)));
        return;
    }
    m_isSaveWanted = true;
    if (onComplete) m_afterNextSave.Add(std::move(onComplete));
    if (!m_isSaving) SendDocument();
}

void PlayerInfoScript::SendDocument()
{
    m_isSaving = true;
    m_isSaveWanted = false;
    m_afterThisSave = std::exchange(m_afterNextSave, {});
    if (Ptr<LKTournamentPlayerData> record = ICMultiplayer::LastTournamentPlayerData(); record && !record->LeagueID().empty())
        SaveData->TournamentData->CurrentChapter = record->LeagueID();

    std::string document;
    if (!Guarded("saving the profile", [&] { document = Serialize(); })) return EndSave();

    // Whatever the reply says, it ends this save.
    const auto end = [](PlayerInfoScript& self, auto) { self.EndSave(); };
    const Ptr<TFServerOp> request = Multiplayer::SetClientData(document, Bind(this, end))->AlsoIfLost();
    if (TutorialController::IsFTUEComplete()) request->Execute();
    else Multiplayer::ExecuteWithBlocking(request);
}

void PlayerInfoScript::EndSave()
{
    m_isSaving = false;
    Ref<PlayerInfoScript> self = this;
    for (const Callback<>& saved : std::exchange(m_afterThisSave, {})) Guarded("after saving the profile", saved);
    if (self && m_isSaveWanted && !m_isSaving) SendDocument();
}

Routine PlayerInfoScript::RunLater(Callback<> action)
{
    co_await NextFrame();
    action();
}
