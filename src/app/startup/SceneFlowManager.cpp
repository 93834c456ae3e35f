#include "app/startup/SceneFlowManager.h"

#include "app/assets/ZQXSceneManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFade.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "core/InputLock.h"
#include "engine/core/Reset.h"
#include "factions/boss/lobby/FBLobbySocketManager.h"
#include "factions/feud/FeudSocketManager.h"
#include "ui/stack/UIManager.h"

static constexpr std::string_view kNames[] = {"AppReloadScene", "SpindleStartUpScene", "LoadingScreen", "FrontEndScene", "BattleScene_R50"};

std::string SceneFlowManager::GetNameFromScene(Scene scene)
{
    return scene < Scene::SceneCount ? std::string(kNames[int(scene)]) : std::string();
}

SceneFlowManager::Scene SceneFlowManager::GetSceneFromName(std::string_view name)
{
    for (int i = 0; i < int(Scene::SceneCount); i++)
        if (kNames[i] == name) return Scene(i);
    return Scene::None;
}

SceneFlowManager::Scene SceneFlowManager::GetCurrentScene()
{
    if (s_current == Scene::None) s_current = GetSceneFromName(SceneManager::GetActive().GetName());
    return s_current;
}

bool SceneFlowManager::IsCurrentSceneLoaded()
{
    const bool isLoaderIdle = ZQXSceneManager::HasInstance() && !ZQXSceneManager::Instance()->IsBusy();
    return GetCurrentScene() != Scene::None && isLoaderIdle && s_isLoaded;
}

void SceneFlowManager::SetFirstCurrentScene(Scene scene)
{
    s_previous = std::exchange(s_current, scene);
    ZQXSceneManager::Instance(); // the start-up does without the loader, but no scene counts as loaded until it exists
}

void SceneFlowManager::LoadScene(Scene scene, bool bypass, bool async)
{
    SceneFade::Begin();
    if (scene == Scene::FrontEnd && LKGame_R50::HasInstance()) LKGame_R50::Instance()->UnloadWrestlers();
    s_isLoaded = false;
    s_previous = std::exchange(s_current, scene);

    const Ref<ZQXSceneManager>& loader = ZQXSceneManager::Instance();
    loader->levelLoadedCallback -= &OnSceneManagerLevelLoaded;
    loader->levelLoadedCallback += &OnSceneManagerLevelLoaded;
    if (UIManager::HasInstance()) UIManager::Instance()->ClearStackImmediate();

    const std::string name = GetNameFromScene(bypass ? scene : Scene::Loading);
    if (async) loader->LoadLevelAsync(name);
    else loader->LoadLevel(name);
}

void SceneFlowManager::LoadBattleScene(bool bypass) { LoadScene(Scene::Battle, bypass); }

void SceneFlowManager::LoadFrontEndScene()
{
    InputLock::isProcessingBattleActionData = false;
    if (InBattleScene()) InputLock::ForceUnlock(); // whoever held a lock there goes with the scene
    if (BattleConnectionManager_R50::HasInstance()) BattleConnectionManager_R50::Instance()->LeaveBattle();
    if (PlayerInfoScript::HasInstance()) PlayerInfoScript::State().ClearBattleMode();
    LoadScene(Scene::FrontEnd);
}

void SceneFlowManager::OnSceneManagerLevelLoaded()
{
    if (GetCurrentScene() == Scene::FrontEnd) {
        if (FBLobbySocketManager::HasInstance()) FBLobbySocketManager::Instance()->Init();
        if (FeudSocketManager::HasInstance()) FeudSocketManager::Instance()->Init();
    }
    s_isLoaded = true;
    ZQXSceneManager::Instance()->levelLoadedCallback -= &OnSceneManagerLevelLoaded;
}

void SceneFlowManager::ReturnToMapAfterReload()
{
    if (mReturnLocation == ReturnLocation::Map && !PlayerInfoScript::State().IsFactionFeud) s_afterReload = mReturnLocation;
}

const OnReload SceneFlowManager::s_reset([] {
    s_current = s_previous = Scene::None;
    s_isLoaded = true;
    mReturnLocation = std::exchange(s_afterReload, ReturnLocation::NotSet);
    ClearDeepLinkLocation();
    if (ZQXSceneManager::HasInstance()) ZQXSceneManager::Instance()->levelLoadedCallback -= &OnSceneManagerLevelLoaded;
});
