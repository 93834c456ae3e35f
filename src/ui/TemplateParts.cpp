#include "ui/TemplateParts.h"

#include "core/EngineExtensions.h"
#include "engine/core/Routine.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "ui/tweens/UITweenController.h"

void Switch(const Ref<SceneObject>& part, bool on)
{
    if (part) part->SetActive(on);
}

void Write(const Ref<Text>& label, std::string_view text)
{
    if (label) label->SetText(text);
}

void PlayTween(const Ref<UITweenController>& tween)
{
    if (tween) tween->Play();
}

void PlayTween(const Ref<UITweenController>& tween, Callback<> done)
{
    if (tween) tween->PlayWithCallback(std::move(done));
    else done();
}

Routine PlayToEnd(Ref<UITweenController> tween)
{
    if (!tween) co_return;
    tween->Play();
    co_await Until([tween] { return !tween || !tween->AnyTweenPlaying(); });
}

void Empty(const Ref<SceneObject>& container)
{
    if (!container) return;
    EngineExtensions::DestroyAllChildren(*container);
}
