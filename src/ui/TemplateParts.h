#pragma once
#include "engine/scene/SceneObject.h"

#include <string_view>

class Routine;
class Text;
class UITweenController;

// A template may leave out the parts that it has no use for. These do nothing where a part is missing.

void Switch(const Ref<SceneObject>& part, bool on);
template <class T>
void Switch(const Ref<T>& part, bool on) // the object on which the component sits
{
    if (part) part->GetObject().SetActive(on);
}

void Write(const Ref<Text>& label, std::string_view text);
void PlayTween(const Ref<UITweenController>& tween);
void PlayTween(const Ref<UITweenController>& tween, Callback<> done); // at once without a tween
Routine PlayToEnd(Ref<UITweenController> tween);                      // which may be destroyed meanwhile

// Destroys what was put below a container.
void Empty(const Ref<SceneObject>& container);
template <class T>
void Empty(const Ref<T>& container)
{
    if (container) Empty(Ref<SceneObject>(&container->GetObject()));
}
