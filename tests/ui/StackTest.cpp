/*
 * Sets up the managers, popups and input that the screen tests share, and takes them down again.
 * The helpers that push a screen or press something end in Settle, so a test can check the result
 * on its next line.
 */
#include "tests/ui/StackTest.h"

#include "app/startup/SpindleStartUpScene.h"
#include "core/ZQXTouchInputModule.h"
#include "engine/input/EventSystem.h"
#include "engine/scene/Transform.h"
#include "ui/popups/ReadingPause.h"
#include "ui/tweens/UITweener.h"

StackTest::StackTest()
{
    SceneObject& object = SceneObject::Make("Managers");
    object.AddComponent<UIManager>();
    object.AddComponent<BackButtonManager>();
    SceneObject::Make("Popups").AddComponent<SimplePopupLoader>();
    SpindleStartUpScene& start = *SpindleStartUpScene::Instance();
    start.SetLoadingState(SpindleStartUpScene::kEverything, true);
    // No test has to supply this data, so the start scene must not wait for it.
    start.ShouldWaitForSSData = start.ShouldWaitForPVEData = start.ShouldWaitForPerkData = start.ShouldWaitForOffersData = false;
    Stack().Init(true);
    EventSystem::Current().UseModule<ZQXTouchInputModule>(); // hears keys, too
    Frames(1);
}

StackTest::~StackTest()
{
    // The scenes end first, so that the resets below also clear whatever their objects leave
    // behind in the shared state.
    SceneManager::EndAll();
    UITemplates::Reset();
    Input::Reset();
    InputLock::ForceUnlock();
    InputLock::mLockInputBypass = false;
}

void StackTest::Push(const std::string& shortName, Ptr<ScreenInfo> info, bool showOnTop)
{
    // A template that the test registered itself under this name is kept.
    if (!UITemplates::GetPrefab(shortName)) UITemplates::Register(shortName, shortName);
    Stack().QueuePush(shortName, info, showOnTop);
    Settle();
}

void StackTest::Settle()
{
    // Gives queued work time to begin; asked at once, the stack might still call itself idle.
    Frames(2);
    EXPECT_TRUE(Until([&] { return Stack().IsIdle() && !InputLock::IsLocked() && !ReadingPause::IsOn(); })) << Names();
    Frames(1);
}

void StackTest::PressBack()
{
    Input::KeyDown(Key::Escape);
    // The key stays down for a whole frame, so that the frame can see it.
    Frames(1);
    Input::KeyUp(Key::Escape);
    Settle();
}

void StackTest::Press(const std::string& name)
{
    // The class name is needed: a plain Press would call this method again without end.
    EngineTest::Press(name);
    Settle();
}

std::string StackTest::Names()
{
    std::string names;
    for (const Ref<UIScreen>& screen : Stack().GetAllScreens()) names += (names.empty() ? "" : " ") + screen->m_PrefabShortName;
    return names;
}

int StackTest::ObjectCount()
{
    int count = 0;
    for (const Scene* scene : SceneManager::Loaded())
        for (const SceneObject* root : scene->RootsInPlace()) count += root->GetComponentsBelow<Transform>(Inactive::Include).Count();
    return count;
}
