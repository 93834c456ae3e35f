#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Instantiate.h"

class Image;
class Text;
enum class GemType : int;

// One line of the pages that explain a battle: a picture, what it is about, and how much.
class BattleRuleRow : public Component {
    COMPONENT(BattleRuleRow, Component)
public:
    void Show(std::string_view title, std::string_view value);
    void ShowShape(std::string_view shape, GemType color); // one of the built-in pictures
    void LoadIcon(const std::string& path);                // an on-demand picture in its place, once it is there

    Ref<Image> icon;
    Ref<Text> titleText, valueText;
};

// The pages keep a hidden pattern for each kind of line, beside the list that they fill with its copies.
template <class T>
T& AddLine(const Ref<T>& pattern, const Ref<SceneObject>& list)
{
    const Ref<T> line = Instantiate(pattern, list);
    line->GetObject().SetActive(true);
    return *line;
}
void ClearLines(const SceneObject& list);
