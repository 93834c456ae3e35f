#include "app/startup/SceneFade.h"

#include "app/assets/ZQXSceneManager.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RawImage.h"

DESCRIBE(SceneFade) {}

static constexpr const char* kObjectName = "ZQXSceneManager Fade"; // a reload spares what is named after the scene manager
static constexpr int kAbovePopups = 2000;
static constexpr float kLongestStep = 1 / 30.0f; // s; the long frame that builds a scene must not use up the fade

void SceneFade::Begin()
{
    if (!App::GetWindow() && !runsWithoutWindow) return;
    const Ptr<Texture> picture = Screen::Capture();
    if (!picture) return;
    if (const Ref<SceneFade> earlier = FindFirst<SceneFade>()) DestroySoon(&earlier->GetObject()); // it is part of the new picture

    SceneObject& object = SceneObject::MakeUI(kObjectName);
    SceneManager::KeepThroughLoads(object);
    Canvas& canvas = object.AddComponent<Canvas>();
    canvas.SetSortingLayer("UI Menus");
    canvas.SetSortingOrder(kAbovePopups);
    object.AddComponent<RawImage>().SetTexture(picture);
    object.AddComponent<SceneFade>();
}

void SceneFade::OnFrame()
{
    const bool isWaitingForScene = m_elapsed == 0 && ZQXSceneManager::HasInstance() && ZQXSceneManager::Instance()->IsBusy();
    if (isWaitingForScene) return;

    m_elapsed += std::min(Clock::UnscaledDelta(), kLongestStep);
    const Ref<RawImage> image = GetComponent<RawImage>();
    if (m_elapsed >= kDuration) {
        image->SetTexture(nullptr); // megabytes, which would otherwise be kept with the destroyed component
        return DestroySoon(&GetObject());
    }
    const float share = m_elapsed / kDuration;
    image->SetAlpha(1 - share * share * (3 - 2 * share)); // begins and ends gently
}
