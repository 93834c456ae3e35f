#pragma once
#include "campaign/map/MapCylinderSpinWithMouse.h"

// Turns the ground of a city as the campaign's map is turned. A finger that rests lets it turn on.
class InvasionMapCylinderSpinWithMouse_r28 : public MapCylinderSpinWithMouse {
    COMPONENT(InvasionMapCylinderSpinWithMouse_r28, MapCylinderSpinWithMouse)
public:
    InvasionMapCylinderSpinWithMouse_r28() { holdsAtRest = false; }

    // Other ways back to an end of the ground, by its rotation instead of an angle.
    Routine AngleAdjustMinus(Quaternion target);
    Routine AngleAdjustPlus(Quaternion target);
    Routine AngleAdjustWhenWorldEnd(Quaternion target);

private:
    using Distance = float (*)(const Quaternion& now, const Quaternion& target); // that is still to go
    Routine Settle(Quaternion target, InputAllowDirection direction, Distance distance);
};
