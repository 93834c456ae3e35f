#pragma once
#include "engine/core/Callback.h"
#include "ui/stack/UIScreen.h"

class AllianceData;
class AllianceUserData;
class ChatEntryInfo;
class PlayerCard;

// The card of a player, with what an officer can do about somebody in his faction. Also a tab of the player's own profile.
class FactionPlayerProfileController : public UIScreen {
    COMPONENT(FactionPlayerProfileController, UIScreen)
public:
    // Opens the card of that player, in whose faction he is looked at. `requested`: he has asked to be let in. With `failed`, which
    // runs for somebody whom the game doesn't know, no empty card opens.
    static void OpenPlayerProfile(
        const std::string& userId, const Ptr<AllianceData>& faction, bool requested = false, Callback<> failed = nullptr);
    static void TellThatHeIsGone(); // the usual `failed`: he has left the faction since

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

    // ---- The player's own, as a tab. Member and faction are none outside a faction.
    void OnProfileTabOpen(const Ptr<AllianceUserData>& member, const Ptr<AllianceData>& faction, bool invited, const std::string& userId);
    void Disable();
    void OnFocusR34() { Follow(); }
    void OnLostFocusR34() { Unfollow(); }

    // ---- Buttons
    void OnBackClicked() { CloseScreen(); }
    void OnClickPromote();
    void OnClickDemote();
    void OnClickKick();
    void OnClickAccept();
    void OnClickReject();
    void OnClickActivity();
    void OnClickWebPortal();

    void OnDestroyed() override { Unfollow(); }

private:
    void Follow();
    void Unfollow();
    void Load();
    void Populate();
    void ShowOfficerBar();
    void OnMemberRemoved(const std::string& factionId, const std::string& playerId, bool wasKicked);
    void OnMessageAdd(const Ptr<ChatEntryInfo>& entry, int where);
    void OnRoadCounted();

    Ptr<AllianceUserData> userData;
    Ptr<AllianceData> allianceData;
    std::string userId;
    bool invited = false, myself = false;
    Ref<PlayerCard> card;
    Ref<SceneObject> officerBar, kickButton, demoteButton, promoteButton, acceptButton, rejectButton, activityButton, webPortalButton;
};
