#include "app/assets/LKAssetBundleDownloaderBackground.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RawImage.h"

DESCRIBE(LKAssetBundleDownloaderBackground)
{
    FIELDS(background, backgroundTextureResourceName)
    OPTIONAL_FIELDS(cameraToDelete)
}

void LKAssetBundleDownloaderBackground::OnEnabled()
{
    Follow(this, SceneManager::onSceneLoaded, &LKAssetBundleDownloaderBackground::OnSceneLoaded);
}

void LKAssetBundleDownloaderBackground::OnFirstFrame()
{
    if (background) background->SetTexture(ZQXResourceManager::LoadResource<Texture>(backgroundTextureResourceName));
    if (!GetObject().GetParent()) SceneManager::KeepThroughLoads(GetObject());
    StartRoutine(BecomeReady());
}

Routine LKAssetBundleDownloaderBackground::BecomeReady()
{
    co_await NextFrame();
    ready = true;
}

void LKAssetBundleDownloaderBackground::OnSceneLoaded(Ref<Scene>, LoadMode)
{
    if (cameraToDelete) DestroyNow(&cameraToDelete->GetObject());
    if (const Ref<Canvas> canvas = GetComponent<Canvas>()) canvas->SetCamera(Camera::FindForLayer(GetObject().GetLayer()));
}
