#pragma once
#include "engine/core/Callback.h"
#include "ui/stack/UIScreen.h"

class AllianceData;
class AllianceUserData;
class Text;

// The card of a player: who it is, and how far they have come.
class FactionPlayerProfileController : public UIScreen {
    COMPONENT(FactionPlayerProfileController, UIScreen)
public:
    void Setup() override {}
    // Opens the card of that player; `failed` runs when the server does not know him.
    static void OpenPlayerProfile(
        const std::string& userId, const Ptr<AllianceData>& faction, bool requested = false, Callback<> failed = nullptr);
    // The player's own, as a tab of the profile. Member and faction are none outside a faction.
    void OnProfileTabOpen(const Ptr<AllianceUserData>& member, const Ptr<AllianceData>& faction, bool invited, const std::string& userId);
    void Disable() { GetObject().SetActive(false); }
    void OnFocusR34();
    void OnLostFocusR34();

private:
    Ref<Text> playerName, rank, league, superstars, talent;
};
