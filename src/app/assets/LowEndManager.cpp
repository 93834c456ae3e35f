#include "app/assets/LowEndManager.h"

#include "app/assets/CameraResolution.h"
#include "app/assets/ZQXLODManager.h"
#include "engine/core/Text.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"

namespace {
const Color BODY_ACC_COLOR{0.75f, 0.75f, 0.75f, 1};
const Color EYE_COLOR{1, 1, 1, 1};
const Color LOWEND_SCENE_AMBIENTCOLOR{0.78f, 0.76f, 0.73f, 1};

const char kName[] = "LowEndManager";
const char kTint[] = "_TintColor";
const char kDiffuse[] = "ZQX/Mobile/Diffuse Color";
const char kDiffuseDoubleSide[] = "ZQX/Mobile/Diffuse Color - double side";

struct ShaderReplacementInfo {
    const char *oldShaderName, *newShaderName;
    Color color;
};
const ShaderReplacementInfo wrestlerReplacedShaders[] = {
    {"Standard (Specular setup)", kDiffuse, BODY_ACC_COLOR},
    {"Standard (Specular setup) Double Side", kDiffuseDoubleSide, BODY_ACC_COLOR},
    {"Standard (Specular setup) NoGGX", kDiffuse, BODY_ACC_COLOR},
    {"Mobile/Bumped Specular", kDiffuse, EYE_COLOR},
    {"ZQX/Mobile/Bumped Specular Double Side", kDiffuseDoubleSide, EYE_COLOR},
};

void ReplaceShader(Material& material)
{
    for (const ShaderReplacementInfo& row : wrestlerReplacedShaders) {
        if (!material.GetShader() || material.GetShader()->GetName() != row.oldShaderName) continue;
        material.SetShader(Shader::Find(row.newShaderName));
        if (material.HasProperty(kTint)) material.SetColor(kTint, row.color);
        return;
    }
}
} // namespace

DESCRIBE(LowEndManager) {}

Ref<LowEndManager> LowEndManager::Instance()
{
    const Ref<LowEndManager> found = FindFirst<LowEndManager>();
    return found ? found : Ref<LowEndManager>(&SceneObject::Make(kName).AddComponent<LowEndManager>());
}

void LowEndManager::Init()
{
    if (std::exchange(active, true)) return;
    GetObject().SetName(kName);
    for (const Ref<Light>& light : FindEvery<Light>()) {
        light->SetCastsShadows(false);
        if (!ContainsIgnoringCase(light->GetObject().GetName(), "main")) light->SetComponentEnabled(false);
    }
    SceneManager::GetActive().ambientLight = LOWEND_SCENE_AMBIENTCOLOR;
}

Routine LowEndManager::InitAfter(float seconds)
{
    co_await Seconds(seconds);
    Init();
}

void LowEndManager::FixShadersInWrestler(const Ref<SceneObject>& model, bool forceLow)
{
    if (!model || !(forceLow || ZQXLODManager::IsLowEndDevice())) return;
    for (const Ref<Renderer>& renderer : model->GetComponentsBelow<Renderer>(Inactive::Include))
        for (const Ptr<Material>& material : renderer->GetMaterials()) // its own copies: other models keep theirs
            if (material) ReplaceShader(*material);
}

void LowEndManager::SetResolution(float quality, Ref<Camera> camera)
{
    if (!camera) camera = Camera::Main();
    if (camera && !camera->GetComponent<CameraResolution>()) camera->GetObject().AddComponent<CameraResolution>().quality = quality;
}
