#include "core/Extension_R33.h"

#include "core/TFUtils.h"
#include "engine/core/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasGroup.h"

int Extension_R33::GetIntValueWithDefault(std::string_view obj, int defaultValue) { return TFUtils::LoadInt(obj, defaultValue); }
List<std::string> Extension_R33::ToList(std::string_view obj) { return Split(obj, ','); }

void Extension_R33::SetActiveObjects(const List<Ref<SceneObject>>& objects, bool isActive)
{
    for (const Ref<SceneObject>& object : objects) {
        if (object) object->SetActive(isActive);
    }
}

void Extension_R33::SetOpacityObjects(const List<Ref<CanvasGroup>>& canvasGroups, float alpha)
{
    for (const Ref<CanvasGroup>& group : canvasGroups) {
        if (group) group->SetAlpha(alpha);
    }
}

DateTime Extension_R33::StartOfWeek(const DateTime& date, WeekDay startOfWeek)
{
    return date.AddDays(-((int(date.DayOfWeek()) - int(startOfWeek) + 7) % 7)).Date();
}
