#pragma once
#include "engine/core/Math.h"

// How a figure stands, by the end points of its limbs; elbows and knees follow. Lengths are those of the drawing: a figure is
// 420 high. x points to where it looks, y up from the mat, angles are degrees, clockwise. `Bend` is the side to which the near
// elbow points: 1 for arms that are spread.
struct FightPose {
    enum { X, Y, Turn, Face, HipX, HipY, Lean, Head, NearX, NearY, FarX, FarY, FootX, FootY, Foot2X, Foot2Y, Tip, Bend, Count };
    float v[Count] = {0, 0, 0, 1, 0, 186, 6, 0, 60, 250, 66, 236, -34, 0, 36, 0, 0, -1};

    // Of the same figure on the other side of the ring.
    FightPose Mirrored() const;
};
// The place moves evenly, the whole body turns by the shorter way, and it faces where `to` does.
FightPose Lerp(const FightPose& from, const FightPose& to, float t);

// What a face shows.
enum class FightMood { Calm, Pain, Joy };

// Where the joints of a figure come to lie, by its size.
struct FightJoints {
    enum Point {
        Hip,
        Waist,
        Neck,
        Crown,
        Elbow,
        Hand,
        Elbow2, // the far arm
        Hand2,
        Knee,
        Ankle,
        Knee2,
        Ankle2,
        Shoulder,
        Shoulder2,
        HipNear,
        HipFar,
        Count
    };
    FightJoints() = default;
    FightJoints(const FightPose& pose, float width, float height);

    Vector2 at[Count];
    float body = 0, head = 0, hips = 0, foot = 0, foot2 = 0; // angles
    float face = 1;                                          // -1: to the left
    FightMood mood = FightMood::Calm;
};

Vector2 TurnedClockwise(Vector2 v, float degrees);
