#include "superstars/figures/FightPose.h"

FightPose FightPose::Mirrored() const
{
    FightPose other = *this;
    other.v[X] = -v[X];
    other.v[Face] = -v[Face];
    return other;
}

FightPose Lerp(const FightPose& from, const FightPose& to, float t)
{
    FightPose pose;
    for (int i = 0; i < FightPose::Count; i++) pose.v[i] = std::lerp(from.v[i], to.v[i], t);
    const float way = std::remainder(to.v[FightPose::Turn] - from.v[FightPose::Turn], 360.0f);
    pose.v[FightPose::Turn] = to.v[FightPose::Turn] - way * (1 - t);
    pose.v[FightPose::Face] = to.v[FightPose::Face];
    return pose;
}

Vector2 TurnedClockwise(Vector2 v, float degrees)
{
    const float c = std::cos(ToRadians(degrees)), s = std::sin(ToRadians(degrees));
    return {v.x * c + v.y * s, v.y * c - v.x * s};
}

// Where the elbow or knee comes to lie, and how far the end really gets.
static void Reach(Vector2 from, Vector2& to, float upper, float lower, float side, Vector2& joint)
{
    Vector2 way = to - from;
    float distance = std::max(way.Length(), 1e-3f);
    const float farthest = (upper + lower) * 0.995f, nearest = std::abs(upper - lower) + 6;
    if (distance > farthest || distance < nearest) {
        way = way * (std::clamp(distance, nearest, farthest) / distance);
        distance = way.Length();
        to = from + way;
    }
    const float along = (upper * upper - lower * lower + distance * distance) / (2 * distance);
    const float off = std::sqrt(std::max(upper * upper - along * along, 0.0f));
    const Vector2 unit = way / distance;
    joint = from + unit * along + Vector2{-unit.y, unit.x} * (off * side);
}

static constexpr float kArmLength = 66, kForearmLength = 74, kThighLength = 88, kShinLength = 82, kAnkle = 24;

FightJoints::FightJoints(const FightPose& pose, float width, float height)
{
    const float* v = pose.v;
    face = v[FightPose::Face] < 0 ? -1 : 1;
    const Vector2 hip{v[FightPose::HipX], v[FightPose::HipY]};
    const float turn = v[FightPose::Turn], lean = v[FightPose::Lean], tip = v[FightPose::Tip];
    head = lean * 0.4f + v[FightPose::Head];
    const Vector2 waist = hip + TurnedClockwise({0, 20}, lean * 0.4f), neck = waist + TurnedClockwise({4, 116}, lean);
    const Vector2 near = waist + TurnedClockwise({-32 * width, 90}, lean), far = waist + TurnedClockwise({36 * width, 92}, lean);
    const Vector2 hipNear = hip + TurnedClockwise({-13, -4}, lean * 0.3f), hipFar = hip + TurnedClockwise({15, -2}, lean * 0.3f);
    Vector2 hand{v[FightPose::NearX], v[FightPose::NearY]}, hand2{v[FightPose::FarX], v[FightPose::FarY]}, elbow, elbow2, knee, knee2;
    Vector2 ankle = Vector2{v[FightPose::FootX], v[FightPose::FootY]} + TurnedClockwise({0, kAnkle}, tip);
    Vector2 ankle2{v[FightPose::Foot2X], v[FightPose::Foot2Y] + kAnkle};
    Reach(near, hand, kArmLength, kForearmLength, v[FightPose::Bend], elbow);
    Reach(far, hand2, kArmLength, kForearmLength, -1, elbow2);
    Reach(hipNear, ankle, kThighLength, kShinLength, 1, knee);
    Reach(hipFar, ankle2, kThighLength, kShinLength, 1, knee2);

    const Vector2 points[Count] = {hip, waist, neck, neck + TurnedClockwise({0, 60}, head), elbow, hand, elbow2, hand2, knee, ankle, knee2,
        ankle2, near, far, hipNear, hipFar};
    for (int i = 0; i < Count; i++) { // the whole body turns around its hip
        const Vector2 own = hip + TurnedClockwise(points[i] - hip, turn);
        at[i] = {v[FightPose::X] + own.x * face * height, v[FightPose::Y] + own.y * height};
    }
    body = turn + lean;
    head += turn;
    hips = turn + lean * 0.3f;
    foot = turn + tip;
    foot2 = turn;
}
