#pragma once
#include "engine/render/Renderer.h"
#include "superstars/figures/FighterLook.h"
#include "superstars/figures/FightMove.h"

#include <optional>

class Animator;
class FightFigure;

// The model of a superstar: a flat figure that does what the animator beside it plays. The clips are named after the moves of
// content/fight.json, with "_A" for who attacks, "_B" for the other and "_C" for who joins in; a layer with a weight plays over
// those before it, and one with the clip "FacePain" or "FaceJoy" changes the face alone. Two who fight each other are posed and
// drawn together, since one holds the other.
class FighterFigure : public Renderer {
    COMPONENT(FighterFigure, Renderer)
public:
    FighterFigure();
    ~FighterFigure() override;

    void SetLook(const FighterLook& look);
    const FighterLook& GetLook() const { return m_look; }
    void SetOpponent(const Ref<FighterFigure>& opponent);            // tells the other one, too
    void SetHealth(float health) { m_health = health; }              // a fraction: the beaten stand bent
    void SetGlow(float glow) { m_glow = glow; }                      // 1: shines as brightly as it can
    void SetPinnedNext(bool isPinned) { m_isPinnedNext = isPinned; } // then he stays where the move has thrown him
    void SetStars(bool shows) { m_showsStars = shows; }              // at hits
    void WaitAt(Vector3 corner);                                     // where he stands until he joins a move
    const FightJoints& GetJoints() const { return m_joints; }

    void OnCreated() override;
    void OnAfterAnimation() override;
    Bounds GetLocalBounds() const override { return {{0, 0.9f, 0}, {2, 1.9f, 0.1f}}; }

    static constexpr float kMetresPerUnit = 0.0045f;

    std::string model; // its name in the tables, from which the look follows

protected:
    void Draw(WorldMesh& world) const override;

private:
    // What the animator plays just now.
    struct Act {
        const FightMove* move = nullptr;
        FightMove::Role role = FightMove::Attacker;
        float time = 0;
        FightMood mood = FightMood::Calm;
        bool waits = false; // on the mat, as he has come to lie there
    };
    Act ReadAct() const;
    void ReadLayer(int layer, Act& act) const;
    void StayDown(Act& act);
    FightPose PoseNow(const FightJoints* other) const;
    void Show(const FightPose& pose);
    void ShowEasily(const FightPose& pose);
    void StandInCorner();
    void MovePuppet();
    bool IsDrawnByOpponent() const;
    bool IsMirrored() const;
    const FightFigure& Figure(const WorldMesh& world) const;
    void DrawShadow(WorldMesh& world, const Matrix& place) const;
    void DrawStars(WorldMesh& world, const Matrix& place) const;
    void DrawProp(WorldMesh& world, const Matrix& place) const;

    FighterLook m_look;
    Ref<Animator> m_animator;
    Ref<FighterFigure> m_opponent;
    bool m_isSecond = false; // posed and drawn by its opponent
    float m_health = 1, m_glow = 0;
    bool m_showsStars = true;
    bool m_isPinnedNext = false;
    const FightMove* m_fallenIn = nullptr; // until the pin has him
    std::optional<Vector3> m_corner;
    float m_joined = 0; // 0: in his corner, 1: in the fight

    Act m_act;
    FightPose m_shown, m_before; // as seen in the ring, whichever way that is turned
    double m_changed = -1;       // game time at which the move began
    FightJoints m_joints;
    List<std::pair<Ref<Transform>, int>> m_puppet; // objects that follow joints
    mutable std::unique_ptr<FightFigure> m_figure;
    mutable std::shared_ptr<FightFigure> m_referee; // one for all
    mutable Ptr<Sprite> m_prop;                     // kept, or each picture would load it anew
};
