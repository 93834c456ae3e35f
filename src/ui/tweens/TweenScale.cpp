#include "ui/tweens/TweenScale.h"

#include "engine/scene/Transform.h"

DESCRIBE(TweenScale) { FIELDS(from, to) }

Vector3 TweenScale::GetValue() { return TargetObject().GetTransform().GetLocalScale(); }

void TweenScale::SetValue(const Vector3& scale) { TargetObject().GetTransform().SetLocalScale(scale); }
