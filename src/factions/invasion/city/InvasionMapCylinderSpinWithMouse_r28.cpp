#include "factions/invasion/city/InvasionMapCylinderSpinWithMouse_r28.h"

#include "engine/scene/Transform.h"

DESCRIBE(InvasionMapCylinderSpinWithMouse_r28) {}

Routine InvasionMapCylinderSpinWithMouse_r28::AngleAdjustMinus(Quaternion target)
{
    return Settle(target, InputAllowDirection::y_plus, [](const Quaternion& now, const Quaternion&) { return -now.x; });
}
Routine InvasionMapCylinderSpinWithMouse_r28::AngleAdjustPlus(Quaternion target)
{
    return Settle(target, InputAllowDirection::y_minus, [](const Quaternion& now, const Quaternion& end) { return now.x - end.x; });
}
Routine InvasionMapCylinderSpinWithMouse_r28::AngleAdjustWhenWorldEnd(Quaternion target)
{
    return Settle(target, InputAllowDirection::y_minus, [](const Quaternion& now, const Quaternion& end) { return end.w - now.w; });
}

Routine InvasionMapCylinderSpinWithMouse_r28::Settle(Quaternion target, InputAllowDirection direction, Distance distance)
{
    constexpr float kNear = 0.0001f;
    Transform& ground = GetTransform();
    InputAllowStatus = direction;
    while (distance(ground.GetRotation(), target) > kNear) {
        ground.SetRotation(Slerp(ground.GetRotation(), target, LerpRatio));
        co_await NextFrame();
    }
    if (distance(ground.GetRotation(), target) > 0) ground.SetRotation(target);
    InputAllowStatus = InputAllowDirection::both;
    mAngleAdjustProcess = nullptr;
}
