#include "ui/tweens/TweenRotation.h"

#include "engine/scene/Transform.h"

DESCRIBE(TweenRotation) { FIELDS(from, to) }

Vector3 TweenRotation::GetValue() { return TargetObject().GetTransform().GetLocalEulerAngles(); }

void TweenRotation::SetValue(const Vector3& degrees) { TargetObject().GetTransform().SetLocalEulerAngles(degrees); }
