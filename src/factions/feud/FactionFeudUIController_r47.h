#pragma once
#include "engine/scene/Component.h"

class Image;
class Text;

// The feud on the arena tab of the faction's home: who meets whom, how long it lasts, the best factions, and the ways to its screens.
class FactionFeudUIController_r47 : public Component {
    COMPONENT(FactionFeudUIController_r47, Component)
public:
    void PopulateFF();
    void OnClickTray();
    void OnClickLeaderboard();
    void OnClickPrizes();
    void OnClickTeam();                                 // opens it below, and closes it
    std::string GetCurrentRouteFromDisplayMode() const; // where a tap leads; empty for the feud's hub
    static bool HasNewResults();                        // a feud has ended, and the player hasn't looked at the arena since
    static void MarkFeudsSeen();
    static void TellOfResults(); // the menu marks them

    void OnEnabled() override;

private:
    bool ShowLock();
    void ShowTeams();
    void ShowRanks();

    // Parts of the template
    Ref<SceneObject> open, versus, lock, ranks, prizesButton, teamButton, teamPanel;
    Ref<Text> allyName, oppName, state, feudName, timer, goText, lockText, ranksTitle;
    Ref<Image> allyIcon, oppIcon;
    List<Ref<SceneObject>> rankRows, ownMarks; // the best three, and the player's own faction
    List<Ref<Text>> places, names, scores;
};
