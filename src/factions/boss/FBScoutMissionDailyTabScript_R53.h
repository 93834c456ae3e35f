#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"

class Image;
class Sprite;
class Text;

ENUM(ScoutMission_DayTab_State, EXPIRED = 0, TODAY, FUTURE)

// A day of scouting. The one that the player looks at is larger.
class FBScoutMissionDailyTabScript_R53 : public Component {
    COMPONENT(FBScoutMissionDailyTabScript_R53, Component)
public:
    void Populate(int day, ScoutMission_DayTab_State state, Callback<int> onClick);
    void SetOpen(bool isOpen);
    void UpdateBadge(bool updateScoutBadge);
    void OnClick() { m_onClick(m_day); }

private:
    int m_day = 0;
    Callback<int> m_onClick;

    Ref<Image> background;
    Ref<Text> bigText, smallText;
    Ref<SceneObject> badge, openMark;
    Ptr<Sprite> bigBG, smallBG; // today's, and that of all others
};
