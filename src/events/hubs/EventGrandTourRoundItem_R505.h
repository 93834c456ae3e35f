#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class CanvasGroup;
class Chapter_R46;
class Image;
class SimplifyTimer;
class Text;

ENUM(EventGrandTourPhases, Qualification = 0, Tournament, Final)

// A phase of a grand tournament, with its rounds: whether it is on, and how long until it begins or ends.
class EventGrandTourRoundItem_R505 : public Component {
    COMPONENT(EventGrandTourRoundItem_R505, Component)
public:
    void Populate(EventGrandTourPhases phase, const List<Ptr<Chapter_R46>>& rounds, Callback<> changed);
    void Refresh(bool showsTimer);
    bool HasEnded() const; // also one without rounds

    Ref<Text> txtPhaseTitle;
    Ref<Text> txtPhaseDesc; // for whom it is
    Ref<SimplifyTimer> timer;
    Ref<SceneObject> timerVfx;                         // while the tour is about to begin
    Ref<SceneObject> roundsSpawnTf, roundIndicatorObj; // a mark with its number for each round of the tournament
    Ref<Image> backgroundImg;
    Ref<CanvasGroup> root;
    Color activeColor, idleColor;
    Color activeRoundColor, idleRoundColor; // of the marks

private:
    Ptr<Chapter_R46> CurrentRound() const; // the first that is not over, else the last; none without rounds

    EventGrandTourPhases m_phase{};
    List<Ptr<Chapter_R46>> m_rounds;
    List<Ref<Image>> m_marks; // of m_rounds
    Callback<> m_changed;
};
