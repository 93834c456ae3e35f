/*
 * Measures a full round of the inventory screen: push, wait, pop, wait. It builds the few managers
 * it needs in a scene of its own instead of starting the whole game, and fills the profile with 60
 * or 600 tokens before the timing begins.
 */
#include "app/profile/inventory/InventoryController.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/InputLock.h"
#include "core/TFUtils.h"
#include "engine/scene/Scene.h"
#include "engine/system/Clock.h"
#include "engine/system/Frame.h"
#include "items/CurrencyData.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/rows/TokenData.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITemplates.h"

#include <benchmark/benchmark.h>

// All frames from the push of the inventory until it stands with so many items, and until it is gone.
static void OpenInventory(benchmark::State& state)
{
    Clock::StepBy(1 / 60.0);
    SceneObject& managers = SceneObject::Make("Managers");
    managers.AddComponent<UIManager>().Init(true);
    managers.AddComponent<BackButtonManager>();
    managers.AddComponent<SharedSpriteLoader>();
    managers.AddComponent<PlayerInfoScript>().lastRegenCurrency.Set(New<CurrencyData>(), TFUtils::ServerTimeUtc()); // nothing to ask for
    for (int i = 0; i < state.range(0); ++i) {
        auto token = New<TokenData>();
        token->ID = "token" + std::to_string(i);
        token->TokenTexture = "UI/Tokens/Red";
        // Amounts run from 0 to 49 and start over, so tokens 0, 50 and 100 have an amount of 0.
        PlayerInfoScript::Resources().Tokens.Set(token, i % 50);
    }
    auto settle = [] {
        // A frame runs before the first question, so a push or pop just queued has had one frame
        // to begin before idleness can end the wait.
        do RunFrame();
        while (!UIManager::Instance()->IsIdle() || InputLock::IsLocked());
    };
    for (auto _ : state) {
        UIManager::Instance()->QueuePush("frontEnd_inventory_grid", New<ScreenInfo>(ScreenInfo{{"inventoryType", InventoryType::Tokens}}));
        settle();
        UIManager::Instance()->QueuePop();
        settle();
    }
    // The benchmark is called anew for each argument and makes its managers again, so the scene
    // must be cleared here.
    SceneManager::EndAll();
}
BENCHMARK(OpenInventory)->Arg(60)->Arg(600)->Unit(benchmark::kMicrosecond);
