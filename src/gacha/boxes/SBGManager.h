#pragma once
#include "core/Singleton.h"
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "engine/core/Routine.h"
#include "gacha/boxes/BoxGachaRequests.h"
#include "gacha/boxes/SBGDataResponse.h"
#include "gacha/boxes/SBGEventDetailsDataResponse.h"
#include "gacha/boxes/SBGWeightTableData.h"
#include "net/TFServerOp.h"

// The level and the items unlocked by boosts that were last compared with.
struct CacheSBGUnlockedData {
    int level = 0;
    List<int> listItemUnlockedByBoost;
};

// The social boxes that run now, and the one that the player has opened. It draws nothing: the server does.
class SBGManager : public Singleton<SBGManager> {
    COMPONENT(SBGManager, Singleton<SBGManager>)
public:
    static bool IsPlayer(std::string_view name); // as the news of a box call players

    // ---- All boxes

    static UnsentRequest GetActiveSBG(MessageCallback callback); // for the caller to send
    List<Ptr<SBGDataResponse>> RunningBoxes() const;
    bool IsSBGEventActive(std::string_view eventID) const; // it is in the list, whatever the time is
    void SBGGetBoxDetails(const std::string& eventID);     // opens it, once the server has told all of it

    // The badges of boxes need details that the list may lack. They are asked for one after another.
    void AddEventForGetDetails(const Ptr<SBGDataResponse>& event);
    void ProcessGetEventDetail();
    void UpdateEventDetail(std::string_view eventID, const Value& box);

    // The levels of boxes of factions as the player last knew them.
    int GetLocalSBGLevel(std::string_view eventID);
    void SaveSBGLevelToLocal();
    bool ProcessSBGLevelUp(const std::string& message, const DateTime& time); // from their channels; whether it was for us

    // ---- The open box

    std::string SelectedEventName() const; // a text key; empty without one
    Ptr<SBGEventData> GetSelectedEventData() const { return SBGEventDataManager::Instance().GetData(selectedSBGEventID); }
    void HandleOnSBGGetBoxDetailsSuccess(const Value& box); // shows its screen
    void HandleOnSBGGetBoxUpdateSuccess(const Value& box);
    bool ProcessSegment(const std::string& segmentID);        // false when the tables lack it
    void Select(const Ptr<SBGEventDetailsDataResponse>& box); // what the server says now; its screen follows
    void UpdateSBGData();                                     // counts boosts, and finds what they lock
    void SBGBoxUpdate();                                      // has its screen show everything anew, once it is on top
    bool IsLockedByBoost(int itemIndex) const { return selectedSBGEvent->listItemLockedByBoost.Contains(itemIndex); }
    bool IsUnlocked(int itemIndex) const; // by the level or by a boost, and not locked by another
    bool IsHidden(int itemIndex) const { return selectedWeightTable->isItemHidden(itemIndex, selectedSBGEvent->listItemsPulled); }
    bool IsLevelMax(int points) const;

    // ---- Pulls. The player waits behind a ring until the result is there, or will not come any more.

    void Pull(SBGCurrencyUsed currency, int count);
    void PullFree();
    void CancelPull(); // it has brought nothing

    // ---- What has changed

    // What has changed since the last call of that kind: each great prize that was drawn, or that is gone for good (`isClaimed`),
    // as often as it was drawn; or what was unlocked. The dearest first.
    List<int> GetSBGItemDiff(bool isClaimed, bool isUnlocked);
    List<Ptr<SBGBoostActive>> GetSBGSharedBoostDiff(const List<Ptr<SBGBoostActive>>& before, const List<Ptr<SBGBoostActive>>& now) const;
    void FireShowItemInToast(int itemIndex, const std::string& playerName); // another player has drawn a prize

    void OnEnabled() override;

    List<Ptr<SBGDataResponse>> ActiveSBGEvents;
    Ptr<SBGEventDetailsDataResponse> selectedSBGEvent = New<SBGEventDetailsDataResponse>();
    Ptr<SBGWeightTableData> selectedWeightTable = New<SBGWeightTableData>();
    std::string selectedSBGEventID;
    Map<int, List<int>> ListItemsByTier, ListItemsByLevel; // item indexes; the best tier first
    int64_t lastUpdateTime = 0;                            // by the server; the next update brings what came later

    bool avoidUpdateWhenPulling = false; // the box stays as the player sees it
    bool isReplenishing = false;         // the box is shown as it fills up
    bool isLevelUpAnim = false;
    bool isInPullRoom = false;
    bool isInPullSequence = false;        // from the request until all was shown; the inventory waits meanwhile
    bool isShowingExceptionToast = false; // lets one toast through while a box is open

    Ptr<SBGEventDetailsDataResponse> cacheLastSBGEventData = New<SBGEventDetailsDataResponse>(),
                                     cacheLastSBGEventDataClaimed = New<SBGEventDetailsDataResponse>(),
                                     tempSBGEventForReplenishing = New<SBGEventDetailsDataResponse>();
    CacheSBGUnlockedData cacheLastSBGEventDataUnlocked;
    List<std::string> isShowLevelUpRewardEffect;   // the objects that have shown it since the box was opened
    Map<int, List<std::string>> itemShowInTracker; // who drew an item, by its index
    Event<std::string> onFactionSBGLevelUp;        // the event's id

    static constexpr const char* SBG_LEVEL_KEY = "SBG_Level";
    Map<std::string, int> sbgLevelLocalDict;
    bool loadedSBGLevelFromLocal = false;
    List<Ptr<SBGDataResponse>> eventsNeedToGetDetail;
    int eventIndex = 0; // of the next one to ask for

private:
    Routine OpenBox(Value box);
    Routine RefreshScreen();
    Routine ShowPrizeToast(std::string text);
    bool CanShowChanges() const;
    void SendPull(const Ptr<TFServerOp>& request);
    void OnPullAnswered(bool success, const Value& reply);

    RoutineHandle m_opening, m_refreshing;
    bool m_isAskingForDetail = false;
};
