#pragma once
#include "app/profile/PlayerSaveData.h"
#include "core/Singleton.h"
#include "engine/core/DateTime.h"
#include "engine/core/Routine.h"
#include "engine/core/Value.h"
#include "superstars/Forward.h"

class BossAbilityData;
class BossAbilityItem;
class Bundle;
class GameStateData;
class InvasionElementData_R28;
class InvasionMapData_R28;
class InvasionSlotCoordinates;
class NewbieTorvoQuest_R33;
class PlayerLeagueManager;
class PlayerSubscriptions;
class RCManager_R55;
class Texture;
class VersusTourneyItemData;
enum class GenderRequire : int;

// The player's profile: loads it, saves it, and answers what many features ask about the player.
// A source file for each topic: the headings below are their names.
class PlayerInfoScript : public Singleton<PlayerInfoScript> {
    COMPONENT(PlayerInfoScript, Singleton<PlayerInfoScript>)
public:
    PlayerInfoScript();

    // Shorter for what nearly everybody asks for. Callers include the header of the record that they use.
    static LKPlayerData& Player() { return *Instance()->SaveData->PlayerData; }
    static LKResourceData& Resources() { return *Instance()->SaveData->ResourcesData; }
    static LKPVEProgressionData& Progress() { return *Instance()->SaveData->PVEProgressionData; }
    static PVEManager_R46& Books() { return *Instance()->SaveData->PVEManager_R46; } // those of the server
    static GameStateData& State() { return *Instance()->StateData; }
    static PlayerLeagueManager& League();
    static PlayerSubscriptions& Subscriptions();

    static constexpr std::string_view fightCardGenericTicketID = "FightCardGenericTicket";
    static constexpr std::string_view DO_ANALYTICS_REPOPULATE = "zqx_repopulate_analytics";

    Ptr<PlayerSaveData> SaveData = New<PlayerSaveData>();
    Ptr<GameStateData> StateData;
    bool LoadingFacebookPortrait = false;
    Ptr<Texture> FacebookPortrait;
    bool LoginAttempted = false;
    bool IsInitialized = false;         // a load has ended, well or not
    RCManager_R55* rcManager = nullptr; // while a challenge for returning players runs
    std::string lobbyAccessToken;       // a secret: for the hub sockets alone
    Ptr<InvasionMapData_R28> invasionMapData_R28;
    Ptr<InvasionElementData_R28> curInvasionElementData_R28;
    bool isInInvasionArena = false, isOpenFactionInvasion = false;
    bool IsAllQuestDone = false, isNewBie = false, isDoneNewbieTutorial = false; // the quest line of new players
    std::string JoinedNewbieRBE;
    Map<std::string, Ptr<NewbieTorvoQuest_R33>> AllTorvoQuestData;
    int InvasionEnergyTimeElapse = 0;
    Map<Ptr<CurrencyData>, DateTime> lastRegenCurrency;
    bool isPurchasableGrabbagDirty = true;
    List<Ptr<BossAbilityData>> bossMoveDataList;

    // ---- PlayerInfoScript: loading and saving
    void InitSaveData();
    static std::string LoadPlayerName(); // empty when this device has none
    static void GenerateNewPlayerName(); // with the next login another account
    static void SavePlayerName();
    static void ResetPlayerName();
    static void DeleteSaveData() { ResetPlayerName(); }
    static void SaveAnalyticsRepopulate(bool repopulate);
    static bool LoadAnalyticsRepopulate();
    // Answers the text of the saved document in the server's game data; `playerData` gets the record around it. A text that
    // begins with "new" stands for no document: the caller replaces it with a fresh one before the load.
    static Value GetClientDataFromDict(const Value& gameData, Value& playerData);
    static Value GetAllianceDataFromDict(const Value& gameData);
    static bool Load(const Value& gameData);
    static std::string Serialize(const Ptr<PlayerSaveData>& data = nullptr);
    static void InitNewSaveFile(const Ptr<PlayerSaveData>& data = nullptr);

    // Saves the profile with the server, unless it is not the time to; then `onComplete` runs all the same, one frame later.
    // Only what a load has brought, or begun for a new player, ever replaces the saved document. One save is under way at a
    // time: what changes meanwhile goes with the next.
    void SaveLK(Callback<> onComplete = nullptr);
    void SaveWP(Callback<> onComplete = nullptr) { SaveLK(std::move(onComplete)); }
    void SaveLKForTutorialBlockComplete(Callback<> onComplete = nullptr); // also during the first steps of a new player
    static bool IsReady();
    void AddNewPlayerInfo() { IsInitialized = true; }
    void DoLogin() {}

    void OnCreated() override;
    void OnFrame() override;
    void OnAppPause(bool paused) override;
    void OnAppQuit() override;

    // ---- PlayerQueries
    bool isSkipTorvoQuest() const { return AllTorvoQuestData.empty(); }
    bool HasTorvoQuest() const; // the quest line of new players still runs
    bool HasActivatedTorvoQuest(std::string_view questId) const;
    static std::string SelectedTorvoQuestId();
    static void SetSelectedTorvoQuestId(const std::string& id);
    Ptr<NewbieTorvoQuest_R33> ActiveTorvoQuest() const;
    Ptr<NewbieTorvoQuest_R33> CurrentVisibleTorvoQuest() const;
    void SetDataForNewbie(const Value& status);
    void DidShowTorvoIntro();

    List<Ptr<WrestlerItem>> GetAvailableWrestlers() const;
    bool ShouldReplaceInvalidWrestlers(const List<Ptr<WrestlerItem>>& lineup) const;
    List<Ptr<WrestlerItem>> ReplaceInvalidWrestlers(const List<Ptr<WrestlerItem>>& lineup) const; // empty slots are for the player to fill
    List<Ptr<WrestlerItem>> GetWrestlerMaxTalent(GenderType gender) const;
    List<Ptr<WrestlerItem>> GetTournamentSSDefault(const Ptr<VersusTourneyItemData>& tourney) const; // empty, or two
    bool CheckPlayerWreslerMeetGenderRequirement(GenderRequire rule) const;
    static GenderType GetGenderBySlot(GenderRequire rule, int slot);
    void SaveOffensiveSSData(const std::string& tourneyId, const List<Ptr<WrestlerItem>>& lineup);
    bool IsWrestlerOnTournamentDefense(const Ptr<WrestlerItem>& wrestler) const;
    List<std::string> GetMyDefenseWrestlers(const InvasionSlotCoordinates& slot) const;
    void SwitchGenderType();
    void UpdateOpponentWrestler();

    void SetBossMoveList(const List<Ptr<BossAbilityItem>>& moves);
    int GetBundleBossMoves(Callback<const Ptr<Bundle>&> callback); // loads begun
    bool ShouldCallRegenCurrency() const;
    bool ShouldShowBannedPopup() const;
    int64_t InvasionEnergyAmount() const;

    // ---- CountdownTexts: of whole seconds
    static std::string BuildSeasonDaysString(int64_t seconds); // "2d 04h", "05m 10s": the two largest units
    static std::string BuildTimerString(int64_t seconds);
    static std::string BuildTimerString2(int64_t seconds); // "25:01:01"
    static std::string BuildTimerStringForHealthPack(int64_t seconds);
    static std::string BuildTimerStringForDailyGacha(int64_t seconds);

private:
    friend class LKResourceData;

    void ReadProfile(const Value& gameData); // throws when the saved document cannot be read
    void DoSaveLK(Callback<> onComplete);
    void SendDocument();
    void EndSave();
    List<Ptr<WrestlerItem>> ChooseByGender(GenderRequire rule) const;
    Routine RunLater(Callback<> action);
    // Updates the badges that depend on the player's currencies, once for all changes of a frame.
    void RefreshBadges(std::string_view openedBag);
    Routine RefreshBadgesSoon();

    bool m_mayReplaceDocument = false; // a load has succeeded
    bool m_isSaving = false, m_isSaveWanted = false;
    RoutineHandle m_badges;
    List<std::string> m_openedBags;
    List<Callback<>> m_afterThisSave, m_afterNextSave;
};
