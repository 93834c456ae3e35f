#pragma once
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "factions/feud/FeudHub.h"

#include <optional>

class FactionFeudMemberLineupTileScript;
class Text;
class UITweenController;

// The feud before a brawl: the four best factions, the player's line-up, and the team that gathers.
class FeudFront : public Component {
    COMPONENT(FeudFront, Component)
public:
    void Show(FeudHub::DisplayMode mode);
    void PopulateTopFactions();
    void OnClickLeaderboard();

    Ref<Text> val_PendingTeam; // "2/5"
    int numInTeam = 0;
    bool tilesOfferLeaving = false; // where no other button does

private:
    void RedrawPendingTiles(FeudHub::DisplayMode mode);
    Routine Move(Ref<FactionFeudMemberLineupTileScript> tile, Vector3 from, float seconds);

    bool m_wasShown = false;
    std::string m_shownFactions;
    List<std::string> m_shownInTeam;   // ids; who isn't among them has just come
    std::optional<Vector3> m_ownPlace; // where the player's tile was last, in the world

    // Parts of the template
    Ref<SceneObject> pendingTeamGrid, ownLineUpRoot, lineUpTilePrefab, rankRows, noRanks;
    Ref<FactionFeudMemberLineupTileScript> ownLineUp;
    Ref<Text> teamTitle;
    Ref<UITweenController> ShowTopTween;  // one line after the other
    Ref<UITweenController> FrontPageShow; // and one part
    List<Ref<SceneObject>> MyTopFactionBG, topFactionRows;
    List<Ref<Text>> val_TopFactionNum, val_TopFaction, val_TopFactionWarScore;
};
