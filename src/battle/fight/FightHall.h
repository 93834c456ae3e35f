#pragma once
#include "engine/render/Renderer.h"

class Camera;

// The hall with its ring and crowd. It stands still, so a camera of its own films it once: see FightHallPicture.
class FightHall : public Renderer {
    COMPONENT(FightHall, Renderer)
public:
    Bounds GetLocalBounds() const override { return {{0, 1, 0}, {8, 3, 1}}; }

    bool hasWall = true; // behind the crowd; otherwise what stands there is seen
    Color lights{0.33f, 0.47f, 0.85f, 1}, haze{0, 0, 0, 0}, beams{1, 0.93f, 0.75f, 0.22f}; // on the wall, over the crowd, from above

protected:
    void Draw(WorldMesh& world) const override;
};

// The picture behind the crowd. It is flat, so it is seen from the front whichever way a shot turns what is around the ring.
class FightBackdrop : public Renderer {
    COMPONENT(FightBackdrop, Renderer)
public:
    Bounds GetLocalBounds() const override { return {{}, {1, 1, 1}}; }

protected:
    void Draw(WorldMesh& world) const override;
};

// What that camera has filmed, behind the fighters: a picture larger than the view, so that the fight's camera can move in it.
class FightHallPicture : public Renderer {
    COMPONENT(FightHallPicture, Renderer)
public:
    void OnCreated() override;
    void LetCrowdHop();
    Bounds GetLocalBounds() const override { return {{0, 1.5f, 3}, {8, 5, 0.1f}}; }

    Ref<Camera> eye;                            // straight before the ring
    Vector2 middle{0, 1.5f}, half{4.1f, 3.35f}; // of what it films, in metres at the fighters' depth
    float light = 1;                            // how brightly it is lit
    float cheering = 0;                         // above a half the crowd goes on hopping

protected:
    void Draw(WorldMesh& world) const override;

private:
    Ptr<Texture> m_picture;
    double m_hopAt = -10; // s of the game's clock
};
