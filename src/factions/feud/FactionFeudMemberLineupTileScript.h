#pragma once
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

#include <optional>

class FactionFeudMember;
class Image;
class Sprite;
class Text;

// A place in a team of a feud: who stands there, or that it is free. What a tap does follows from both.
//
//     tile->Populate(member, {.isAlly = true, .showsStats = true});
class FactionFeudMemberLineupTileScript : public Component {
    COMPONENT(FactionFeudMemberLineupTileScript, Component)
public:
    static constexpr int kFightsOfAClaim = 3;

    struct Look {
        bool isAlly = true;
        bool showsStats = false;         // the line-up's power and health in place of the score
        bool isSetup = true;             // the player has a line-up
        bool isJoined = true;            // and a place in the team
        bool offersPlace = false;        // a free place can be taken
        bool offersLeaving = false;      // the player's own can be given up
        int slotNumber = 0;              // in front of the name; 0: none
        bool isAnnouncementOnly = false; // taps do nothing
    };
    void Populate(const Ptr<FactionFeudMember>& who, const Look& look);
    void ContentSwap(bool showsStats);
    Routine ContentSwapLoop(); // the line-up and the score in turn

    // ---- Claims, on the board of a brawl
    void ShowClaim(bool isClaimed, bool isOfPlayer); // a frame; and the button into the next fight on the player's own tile
    void ShowFights(const List<bool>& won);
    void PopFight(int fight, bool isWon);
    void PopIn();                                // somebody has just come
    void Meet(float towards);                    // the one on the other side: up to him, and against him
    void Part(float towards);                    // and away from him
    void ComeFrom(Vector3 place, float seconds); // in the world
    Vector3 Place() const;

    void OnClickTile();
    void OnClickLinkGo();
    void OnClickLeaveButton();

    Ptr<FactionFeudMember> member; // none: a free place

private:
    enum class Tap { None, Mine, Ally, Enemy, EnemyMine, EnemyAlly, SetupLineup, JoinTeam };
    Tap FindTap(bool isBeaten) const;
    void OnClickShowFightCard() const;
    void ShowPip(int fight, std::optional<bool> isWon);

    Look m_look;
    Tap m_tap = Tap::None;
    Ref<SceneObject> content, waiting, scores, stats, battlePips, myTile, highlight, link, defeated, setupIcon, tapToView, leaveButton,
        fighting;
    Ref<SceneObject> winParticle, loseParticle; // templates
    Ref<Text> memberName, warScore, talentScore, superstarCount, waitingWords;
    Ref<Image> face;
    List<Ref<Image>> pips, pipMarks;
    Ptr<Sprite> pipOpen, pipWon, pipLost, markWon, markLost;
};
