#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class QuestData;
class RewardEntry;
class RewardTileScript;
class Text;
class UICSSBonusIconFCPrizeWall_R44;
class UITweenController;
class WrestlerTileScript;

// One match on the way through a fight card: its number, its prize, who waits there, and who has won it.
class FightClubRewardsTileScript : public Component {
    COMPONENT(FightClubRewardsTileScript, Component)
public:
    ENUM_IN_CLASS(State, Unset = 0, Locked, NextMatch, Collected)
    struct Node {
        int match = 0; // from 0
        bool isLast = false;
        State state = State::Locked;
        Ptr<RewardEntry> prize;             // may be none
        Ptr<WrestlerItem> opponent, winner; // none while unknown
        int talent = 0;                     // of the opponent; 0: it depends on who joins
        Ptr<QuestData> quest;               // for what a contest adds
    };

    void Populate(const Node& node);
    void LightUp(); // shows what has become of it

    float tweenDuration = 0.4f; // s, until the next one follows

private:
    enum class Face { Hidden, Known, Beaten }; // a shadow, until the player gets there
    static void ShowWrestler(const Ref<WrestlerTileScript>& tile, const Ptr<WrestlerItem>& superstar, Face face);
    void ShowOpponent(Face face);

    Ref<Text> matchTitleText;
    Ref<RewardTileScript> prize;
    Ref<UICSSBonusIconFCPrizeWall_R44> contestBonus;
    Ref<WrestlerTileScript> opponentTile, playerTile;
    Ref<SceneObject> opponentWords; // in the place of whoever wins here
    Ref<Text> opponentName, opponentTalent;
    Ref<SceneObject> upperChannelImage, lowerChannelImage; // the way to its neighbours
    Ref<SceneObject> wonMark, nextMark;
    Ref<UITweenController> wonTween, currentTween;
    Node m_node;
};
