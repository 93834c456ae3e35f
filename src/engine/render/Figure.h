#pragma once
#include "engine/core/Bounds.h"

#include <string>

class Component;
class SceneObject;
struct WorldMesh;

// A simple person in place of a 3D model: enough to see who stands where and does what.
struct Figure {
    struct Pose {
        float lean = 0;   // of the upper body, forwards; degrees
        float reach = 0;  // 0: fists before the chest, 1: one arm stretched out
        float rise = 0;   // 1: both arms up
        float fall = 0;   // 1: lies on the back
        float stride = 0; // one leg before the other
        float bob = 0;    // breathing; a fraction of the height
    };
    static void Draw(WorldMesh& world, const Bounds& box, const Matrix& place, const Color& color, const Pose& pose);
    // One colour for each model, always the same.
    static Color ColorFor(const SceneObject& model);
};

// What somebody does, as far as the names of the animator's states tell. States without clips are over at once; the
// figure takes the time that a viewer needs.
class FigureAct {
public:
    enum Kind { Guard, Walk, Strike, Recoil, Lie, Cheer };

    void Follow(const Component& model); // the nearest animator above it
    Figure::Pose GetPose() const;

private:
    Kind m_kind = Guard;
    double m_since = 0; // game time
    std::string m_state;
};
