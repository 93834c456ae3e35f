#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/List.h"
#include "engine/core/Ref.h"

class CanvasGroup;

// Small helpers for the texts of table rows and for lists of objects.
class Extension_R33 {
public:
    // The default stands for an absent and for an empty text.
    static std::string GetValueWithDefault(std::string_view obj, std::string_view defaultValue)
    {
        return std::string(obj.empty() ? defaultValue : obj);
    }
    // Rounded half up; nothing is 0, any other text without a number throws FormatError. The default takes no part.
    static int GetIntValueWithDefault(std::string_view obj, int defaultValue);
    static List<std::string> ToList(std::string_view obj); // at every comma
    static void SetActiveObjects(const List<Ref<SceneObject>>& objects, bool isActive);
    static void SetOpacityObjects(const List<Ref<CanvasGroup>>& canvasGroups, float alpha);
    static DateTime StartOfWeek(const DateTime& date, WeekDay startOfWeek);
};
