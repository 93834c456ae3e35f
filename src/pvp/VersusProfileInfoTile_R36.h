#pragma once
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class Image;
class VersusTourneyItemData;
class ZQXText;

// What a profile tells of one showdown.
struct VersusProfileInfoScript_R36 {
    bool ParseData(const VersusTourneyItemData& tourney, int rating); // false when no league has such ratings

    std::string tourName, leagueName;
    std::string leagueIcon = "UI/PVPLeague/PVPLeague_00"; // a path
    Color leagueColor{0, 0, 0, 1};
    int notorietyMin = 0, notorietyMax = 1;
};

class VersusProfileInfoTile_R36 : public Component {
    COMPONENT(VersusProfileInfoTile_R36, Component)
public:
    void Populate(const VersusProfileInfoScript_R36* info, bool hasJoined, bool myself, bool tourneyEnded);
    void PopulateAllianceUI(); // while the server is asked for another player

    // Parts of the template
    Ref<SceneObject> lockPanel, unlockPanel;
    List<Ref<Image>> leagueColors; // in the league's colour
    Ref<Image> leagueIcon;
    Ref<ZQXText> tourName, leagueName, notorietyRange, lockTitle;
};

// The showdowns in which a player fights now, on his profile: a tile for each, or one that says why there is none.
class VersusStandings : public Component {
    COMPONENT(VersusStandings, Component)
public:
    void ShowOwn();
    void ShowOf(const std::string& playerId); // asks the server
    void OnDisabled() override;

    Ref<SceneObject> tile;

private:
    void Show(const Map<std::string, int>& ratings, bool myself);
    void OnRatings(const Map<std::string, int>& ratings);
};
