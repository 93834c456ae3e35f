#include "superstars/stage/RosterAnimHolder.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/fight/AnimationPackages.h"
#include "engine/assets/Resources.h"
#include "engine/scene/Instantiate.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

DESCRIBE(RosterAnimHolder)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
    FIELDS(RosterOverrideController, RosterCamOverrideController, RosterRopeOverrideController)
}

void RosterAnimHolder::OnCreated()
{
    Singleton::OnCreated();
    auto fill = [](Ptr<AnimatorController>& controller, const char* path) {
        if (!controller || controller->IsDefault()) controller = Resources::Load<AnimatorController>(path);
    };
    fill(RosterOverrideController, "Fight/Roster");
    fill(RosterCamOverrideController, "Animations/Entrance");
    fill(RosterRopeOverrideController, "Fight/Ring");
}

void RosterAnimHolder::LoadRosterPackageFromResource(const Ptr<AnimatorController>& controller, const WrestlerItem& wrestler)
{
    const std::string name = wrestler.IntroWrestlerAnimator();
    if (!controller || name.empty()) return;
    const Ptr<TemplateAsset> loaded = As<TemplateAsset>(ZQXResourceManager::LoadResource(
        wrestler.Form->rosterAssetBundle(), "RosterPackages/" + name, AssetBundleType::OnDemandBundle, true));
    if (!loaded || !loaded->GetRoot()) return;
    const Ref<SceneObject> copy = Instantiate(loaded->GetRoot(), &GetObject());
    if (const Ref<RosterAnimationPackage> package = copy->GetComponent<RosterAnimationPackage>()) package->LoadAnimationPackage(controller);
    DestroySoon(copy);
}

Routine RosterAnimHolder::LoadRosterPackageCo(Ptr<AnimatorController> controller, Ptr<WrestlerItem> wrestler)
{
    const Ptr<WrestlerData> row = wrestler->Form;
    co_await row->LoadRosterAssetBundleRoutine();
    LoadRosterPackageFromResource(controller, *wrestler);
    row->UnloadRosterAssetBundle();
}
