#pragma once
#include "ui/lists/RankingList.h"

class LKLeaderboardEntry;

// A player in the ranks of a showdown, and how many places he has won or lost since the player last looked.
class PVPLeaderboardTileScript : public RankTile {
    COMPONENT(PVPLeaderboardTileScript, RankTile)
public:
    void Populate(const Ptr<LKLeaderboardEntry>& entry);

    Ref<SceneObject> RankUpObject, RankDownObject, RankEvenObject, MySelfGroup;
    Ref<Text> RankUpText, RankDownText;
};
