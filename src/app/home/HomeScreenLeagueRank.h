#pragma once
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Image;
class Sprite;
class Text;

// The player's league; it leads to the hub of the leagues.
class HomeScreenLeagueRank : public Component {
    COMPONENT(HomeScreenLeagueRank, Component)
public:
    void Refresh();
    void OnClickLeagueRankButton();

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnEnabled() override { Refresh(); }
    void OnDestroyed() override;

private:
    void OnBadgeChanged(bool show);
    Routine LetTutorialBegin();

    Ref<Text> LeagueRankLabel;
    Ref<Image> LeagueIcon;
    List<Ptr<Sprite>> LeagueIconSprite; // below and from the transition league on
    Ref<SceneObject> Badge;
};
