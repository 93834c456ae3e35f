#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class Image;
class Sprite;
class Text;

// The number of a league with its emblem; on the player's own a tap opens the league hub.
class PlayerProfileLeagueRank : public Component {
    COMPONENT(PlayerProfileLeagueRank, Component)
public:
    void LoadLeague(int currentLeagueLevel);
    void LoadOtherPlayerLeague(int league);
    void OnLeagueIconClick();

    void OnFirstFrame() override;

    Ref<Text> LeagueRank;
    Ref<Image> LeagueIcon;
    List<Ptr<Sprite>> LeagueIconSprite; // for the lower leagues, for the higher ones
    int league = 0;
    bool otherPlayer = false;
};
