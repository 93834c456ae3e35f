#pragma once
#include "engine/scene/Instantiate.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/RectTransform.h"
#include "ui/tweens/UITweenController.h"

// Goes on as long as `plays`, and then back to how it was.
inline void PlayWhile(const Ref<UITweenController>& tween, bool plays)
{
    if (!tween || tween->AnyTweenPlaying() == plays) return;
    if (plays) tween->Play();
    else tween->StopAndReset();
}

// What a page of the league hub shows, made from its template when the page is first opened. None when the template is of another kind.
template <class Content>
Ref<Content> MakePageContent(const Ref<SceneObject>& prefab, const Component& page)
{
    const Ref<SceneObject> made = Instantiate(prefab, &page.GetObject());
    made->GetRectTransform().Stretch();
    const Ref<Content> content = made->GetComponent<Content>();
    if (!content) DestroySoon(made);
    return content;
}
