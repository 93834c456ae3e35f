#pragma once
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "tutorial/guide/NewbieModularTutorialDiaglog_r33.h"
#include "tutorial/GuidedTargets.h"

// Lies over all screens while a player is guided: somebody speaks, a hand taps what is to be pressed, and all else is dark.
class GuideScreen : public Component {
    COMPONENT(GuideScreen, Component)
public:
    enum class Speaker { Left, Right, BigLeft, BigRight, Nobody }; // as ModularDialogType has them; the text alone

    // The height is counted from the highest place of the box, downwards.
    void Say(Speaker speaker, float height, const NewbieModularTutorialDiaglog_r33::Line& line, Callback<> shown = nullptr);
    void Hush();
    bool IsSpeaking() const { return bool(m_speaking); }
    void MoveSpeech(Vector2 place);
    void ShowFigures(bool shows); // of those who have spoken so far
    static constexpr float kTop = 0, kMiddle = -200, kBottom = -395;

    enum class HandFrom { Below, Above };
    // As soon as the target is there, wherever it moves.
    void PointAt(const GuidedTarget& target, HandFrom from = HandFrom::Below, bool showsText = true);
    void PointWithArrow(const GuidedTarget& target, float angle);
    void StopPointing();
    Vector3 pointerOffset;                   // from the middle of its target
    void Darken(const GuidedTarget& except); // all but that; without one nothing is dark
    void DarkenAll(bool darkens);            // also the target
    void ShowArrow(const GuidedTarget& target, float angle, Vector3 offset = {});
    void HideArrows();
    void TakeEveryTap(bool takes);
    bool TakesEveryTap() const;

    void OnTap() { onTap(); }
    void OnFrame() override;

    Callback<> onTap; // anywhere, while it takes every tap

    // Parts of the template
    List<Ref<NewbieModularTutorialDiaglog_r33>> speeches; // by Speaker
    Ref<SceneObject> place;                               // where they stand
    Ref<SceneObject> hand, tapText, shade, dim, tapAnywhere, arrowPrefab;

private:
    struct Arrow {
        GuidedTarget target;
        float angle = 0;
        Vector3 offset;
        Ref<SceneObject> picture;
    };
    void Place(const SceneObject& target);
    void LeaveBright(const SceneObject& target);
    void PlaceArrow(Arrow& arrow);

    List<Ref<NewbieModularTutorialDiaglog_r33>> m_made; // copies of the speeches, by Speaker
    Ref<NewbieModularTutorialDiaglog_r33> m_speaking;
    GuidedTarget m_target, m_bright;
    HandFrom m_from = HandFrom::Below;
    List<Arrow> m_arrows;
    Arrow m_pointer; // in place of the hand
};

// Where the middle of a target is seen on the screen; of a button that is its picture.
Vector2 MiddleOnScreen(const SceneObject& target);
