#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/LowEndManager.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXTemplate.h"
#include "app/assets/ZQXTemplateManager.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"
#include "tests/app/ContentFixture.h"

namespace {
class DeviceQuality : public ContentTest {};
} // namespace

TEST_F(DeviceQuality, FollowsTheListAndTheMemory)
{
    Files::Write(Files::TemporaryFolder() + "/settings/db_LowRezDeviceList.json",
        R"([7, {"D": 1, "T": "adr"}, {"D": "Other"}, {"D": "Weak One", "T": "adr"}, {"D": "Other", "T": "ios"}])");
    ZQXResourceManager::SetUsingAssetBundles(true);
    const struct {
        const char* model;
        int memory;
        const char* suffix;
    } cases[] = {{"WEAK one", 8000, "_lowrez"}, {"Other", 2780, "_lowrez"}, {"Other", 2781, "_mhirez"}, {"Other", 3578, "_mhirez"},
        {"Other", 3579, "_hirez"}, {"Samsung SM-G965F", 1000, "_hirez"}};
    for (const auto& c : cases) {
        Device::Facts().model = c.model;
        Device::Facts().memory = c.memory;
        ZQXLODManager::Forget();
        EXPECT_EQ(LKAssetBundleDownloader::GetDeviceSuffix(), c.suffix) << c.model << " " << c.memory;
    }
}

TEST_F(DeviceQuality, AMiddleDeviceIsHighUntilBundlesAreInUse)
{
    Device::Facts().memory = 3000;
    EXPECT_FALSE(ZQXLODManager::IsHDDevice()) << "but for the first answer";
    EXPECT_TRUE(ZQXLODManager::IsHDDevice());
    ZQXResourceManager::SetUsingAssetBundles(true);
    EXPECT_FALSE(ZQXLODManager::IsHDDevice());
}

TEST_F(DeviceQuality, WeakDevicesGetFewerLightsAndPlainShaders)
{
    Light &main = SceneObject::Make("Ring MAIN").AddComponent<Light>(), &spot = SceneObject::Make("Spot").AddComponent<Light>();
    LowEndManager::Instance()->InitDelayed(0.2f);
    EXPECT_TRUE(spot.IsComponentEnabled());
    game.Seconds(0.3);
    EXPECT_TRUE(main.IsComponentEnabled());
    EXPECT_FALSE(main.CastsShadows() || spot.IsComponentEnabled());

    const auto body = New<Material>("Body", Shader::Find("Standard (Specular setup)")), hair = New<Material>("Hair", Shader::Find("Hair"));
    body->SetColor("_TintColor", {1, 0, 0, 1});
    SceneObject& model = SceneObject::Make("Model");
    MeshRenderer& renderer = SceneObject::Make("Mesh", &model).AddComponent<MeshRenderer>();
    renderer.SetSharedMaterials({body, hair});
    LowEndManager::FixShadersInWrestler(&model);
    EXPECT_EQ(renderer.GetSharedMaterial(), body);
    LowEndManager::FixShadersInWrestler(&model, true);
    EXPECT_EQ(renderer.GetSharedMaterial()->GetShader()->GetName(), "ZQX/Mobile/Diffuse Color");
    EXPECT_EQ(renderer.GetSharedMaterial()->GetColor("_TintColor").r, 0.75f);
    EXPECT_EQ(renderer.GetSharedMaterials()[1]->GetShader()->GetName(), "Hair");
    EXPECT_EQ(body->GetShader()->GetName(), "Standard (Specular setup)") << "other models keep theirs";
}

TEST_F(DeviceQuality, ACameraDrawsSmallAndIsShownLarge)
{
    Camera& camera = SceneObject::Make("Ring").AddComponent<Camera>();
    camera.SetClear(Camera::Clear::SolidColor);
    camera.SetBackground({0, 1, 0, 1});
    LowEndManager::SetResolution(0.001f, &camera);
    game.Frames(2);
    EXPECT_EQ(camera.GetTarget()->GetSize(), Vector2(2, 2));
    EXPECT_GT(FindObject("Ring@Low")->GetComponent<Camera>()->GetDepth(), camera.GetDepth());
    const Ptr<Texture> picture = Screen::Capture();
    for (int x : {2, picture->GetWidth() - 3}) EXPECT_GT(picture->GetPixel(x, 2).g, 0.8);
}

TEST_F(DeviceQuality, LoadedObjectsGetTheLiveMixerAndTheFastMaterial)
{
    SceneObject& screen = SceneObject::MakeUI("Screen");
    Image &plain = SceneObject::MakeUI("Plain", &screen).AddComponent<Image>(),
          &own = SceneObject::MakeUI("Own", &screen).AddComponent<Image>();
    own.SetMaterial(New<Material>("Shine"));
    const auto stored = New<AudioMixer>();
    AudioSource& sound = screen.AddComponent<AudioSource>();
    sound.group = stored->FindGroup("SFX");
    ZQXResourceManager::Instance();
    const Ptr<AudioMixer> live = SceneObject::Make("StartUp").AddComponent<SpindleAssetBundleDownloader>().masterMixer;

    ZQXTemplateManager::FixPrefab(&screen);
    EXPECT_EQ(sound.group, live->FindGroup("SFX"));
    EXPECT_EQ(plain.GetMaterial()->GetName(), "Default UI Material");
    ZQXLODManager::forceLowEndDevice = true;
    ZQXTemplateManager::FixPrefab(&screen);
    EXPECT_EQ(plain.GetMaterial()->GetName(), "FastUI");
    EXPECT_EQ(own.GetMaterial()->GetName(), "Shine");
    screen.AddComponent<Mask>();
    ZQXTemplateManager::FixPrefab(&screen);
    EXPECT_EQ(plain.GetMaterial()->GetName(), "Default UI Material");
}

TEST_F(DeviceQuality, ATemplateTakesThePlaceOfItsStandIn)
{
    SceneObject& holder = SceneObject::Make("Holder");
    holder.SetLayer(19);
    SceneObject::Make("StandIn", &holder);
    ZQXTemplate& placer = holder.AddComponent<ZQXTemplate>();
    placer.template_ = ZQXResourceManager::LoadTemplate("Prefabs/WaitRing");
    placer.templateScale = {2, 2, 2};
    game.Frames(1);
    placer.InstantiateTemplate();
    ASSERT_EQ(holder.ChildCount(), 1);
    SceneObject& made = *placer.GetTemplateInstance();
    EXPECT_EQ(made.GetName(), "StandIn");
    EXPECT_EQ(made.GetChild(0).GetLayer(), 19);
    EXPECT_EQ(made.GetTransform().GetLocalScale().x, 2);
}
