#include "events/league/BonusBoostBarActive_R52.h"

#include "ui/TemplateParts.h"

DESCRIBE(BonusBoostBarActive_R52) { FIELDS(activeObject, boostObject) }

void BonusBoostBarActive_R52::Show(const Ref<SceneObject>& object)
{
    Switch(activeObject, object && object == activeObject);
    Switch(boostObject, object && object == boostObject);
}
