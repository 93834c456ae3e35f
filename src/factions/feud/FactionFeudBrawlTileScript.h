#pragma once
#include "engine/core/Map.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class FactionFeudMatchup;
class FactionFeudMember;
class FactionFeudMemberLineupTileScript;
class Image;
class Slider;
class Text;

// The board of a brawl: both teams, with everybody opposite whom he has claimed. Fights and claims that are new are played one after
// the other, also those of the time since the player last looked.
class FactionFeudBrawlTileScript : public Component {
    COMPONENT(FactionFeudBrawlTileScript, Component)
public:
    void Populate(bool showStats); // both teams must be known
    void RefreshDisplay();         // reads them anew
    void RefreshStatsScores(bool showStats);
    void OnClickInfo();
    void OnClickTeamInfo();

    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    using Tile = FactionFeudMemberLineupTileScript;
    // What the board shows of an opponent.
    struct Seen {
        std::string claimedID;
        List<bool> fightsWon;
    };
    struct Side {
        Ref<SceneObject> place, tilePrefab;
        List<Ref<Tile>> tiles; // from the top; some may be empty
    };

    void MakeTiles(Side& side, const FactionFeudMatchup& team);
    void FillTiles(const Side& side, const Ptr<FactionFeudMatchup>& team);
    void ShowFactions();
    void ShowTime();
    void ShowRow(int row); // its claim and fights
    bool TakeRemembered(const FactionFeudMatchup& others);
    void Remember() const;

    struct Row {
        int row;
        Ptr<FactionFeudMember> member;
        Seen* seen;
    };
    List<Row> Rows();
    Routine PlayNews();
    bool PlayFights(); // one more in each row
    bool EndClaims();
    bool Regroup(bool isAnimated);
    bool BeginClaims();
    void Place(const Side& side, bool isAnimated);

    Side m_own, m_others;
    Map<std::string, Seen> m_seen; // by the opponent's id
    std::string m_brawlId;
    RoutineHandle m_playing;
    bool m_isStale = false, m_isOver = false, m_showsStats = false;

    // Parts of the template
    Ref<SceneObject> ownTiles, otherTiles, ownPrefab, otherPrefab;
    Ref<Text> brawlTimerText, allyFactionName, oppFactionName, allyFactionBrawlScore, oppFactionBrawlScore;
    Ref<Image> allyFactionIcon, oppFactionIcon;
    Ref<Slider> tug; // the own share of both scores
};
