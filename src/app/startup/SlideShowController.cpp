#include "app/startup/SlideShowController.h"

#include "app/assets/LKAssetBundleDownloaderUI.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/startup/CoverCamera.h"
#include "app/startup/ICWaitIndicator.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/TipsData.h"
#include "engine/core/Random.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/system/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

static constexpr const char* kTemplate = "UI/All/UI_All_Slide_Show";
static constexpr double kCameraInterval = 0.5; // s

DESCRIBE(SlideShowController)
{
    TEMPLATE(kTemplate);
    FIELDS(TipsImage, SuperstarTexture, title, description, tipNum, showPanelTween, showTipTween, hidePanelTween, hideTipTween)
    FIELDS(texturePaths)
    OPTIONAL_FIELDS(SlideShowInterval)
}

Ref<SlideShowController> SlideShowController::GetOrMake()
{
    if (!Instance())
        if (const Ref<SceneObject> prefab = ZQXResourceManager::LoadTemplate(kTemplate))
            SceneManager::KeepThroughLoads(*Instantiate(prefab));
    return Instance();
}

void SlideShowController::Show()
{
    if (showPanelTween) showPanelTween->Play();
}

void SlideShowController::Hide()
{
    if (hidePanelTween) hidePanelTween->Play();
}

void SlideShowController::TriggerSlideShow(TipsType type)
{
    if (ICWaitIndicator::HasInstance()) ICWaitIndicator::Instance()->isHideLoading = true;
    m_show.Stop();
    m_show = StartRoutine(Play(type));
}

Routine SlideShowController::Play(TipsType type)
{
    Show();
    IsNextSceneReady = false;
    List<Ptr<TipsData>> tips;
    while ((tips = TipsDataManager::Instance().GetTipsList(type)).empty()) co_await Seconds(1); // the tables may still come
    for (size_t i = 0;; i = (i + 1) % tips.size()) {
        ShowTip(*tips[i]);
        if (showTipTween) showTipTween->Play();
        co_await Seconds(SlideShowInterval);
        if (!hideTipTween) continue;
        hideTipTween->Play();
        co_await Until([this] { return !hideTipTween->AnyTweenPlaying(); });
    }
}

void SlideShowController::ShowTip(const TipsData& tip)
{
    if (TipsImage && !tip.TipImage.empty()) {
        TipsImage->GetObject().SetActive(false); // until the new picture is there
        ZQXResourceManager::LoadOnDemandLooseTextureToImage("UI/Tips/r42/" + tip.TipImage, TipsImage, [](const Ptr<Texture>&) {
            if (const auto& display = LKAssetBundleDownloaderUI::Instance()) display->ForceHideProgressBar = false;
        });
    }
    const std::string portrait = tip.SuperstarTexturePath.empty() ? PickPortrait() : tip.SuperstarTexturePath;
    if (SuperstarTexture && !portrait.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(portrait, SuperstarTexture);
    if (title) title->SetText(ZQXLocalization::Get(tip.Title));
    if (description) description->SetText(ZQXLocalization::Get(tip.Description));
    if (tipNum) tipNum->SetText(Grouped(tip.TipNum));
}

std::string SlideShowController::PickPortrait() const
{
    if (texturePaths.empty()) return {};
    const Ptr<SSGroupData> group = SSGroupDataManager::Instance().GetData(texturePaths[size_t(Random::Below(texturePaths.Count()))]);
    const Ptr<SkinVisualData> look = group ? group->GetSkinVisualData(group->DefaultSkinVisualID()) : nullptr;
    return look ? look->PortraitTextureBig() : "";
}

void SlideShowController::StopSlideShow(Callback<> done)
{
    if (ICWaitIndicator::HasInstance()) ICWaitIndicator::Instance()->isHideLoading = false;
    std::exchange(m_show, nullptr).Stop();
    StartRoutine(Stop(std::move(done)));
}

Routine SlideShowController::Stop(Callback<> done)
{
    if (showPanelTween) co_await Until([this] { return !showPanelTween->AnyTweenPlaying(); });
    if (hidePanelTween && !hidePanelTween->AnyTweenPlaying()) hidePanelTween->Play();
    IsNextSceneReady = true;
    if (hidePanelTween) co_await Until([this] { return !hidePanelTween->AnyTweenPlaying(); });
    DestroySoon(&GetObject());
    done();
}

SlideShowController::Hold::Hold(TipsType type) : m_show(GetOrMake())
{
    constexpr int kAboveDarkPanel = 951;
    if (!m_show) return;
    if (const Ref<Canvas> canvas = m_show->GetComponent<Canvas>()) canvas->SetSortingOrder(kAboveDarkPanel);
    m_show->TriggerSlideShow(type);
}
SlideShowController::Hold::~Hold()
{
    if (m_show) m_show->StopSlideShow();
}

// ---- The camera that shows it changes with the scenes

static void FindCamera(const SlideShowController& show) { ShowByCoverCamera(show, CoverLayers::WithServerLoading); }

void SlideShowController::OnEnabled() { Follow(this, SceneManager::onSceneLoaded, &SlideShowController::OnSceneLoaded); }
void SlideShowController::OnFirstFrame() { FindCamera(*this); }
void SlideShowController::OnSceneLoaded(Ref<Scene>, LoadMode) { FindCamera(*this); }

void SlideShowController::OnFrame()
{
    if (Clock::Game() - m_lastCameraCheck < kCameraInterval) return;
    m_lastCameraCheck = Clock::Game();
    FindCamera(*this);
}

void SlideShowController::OnDisabled() { DisableCoverCamera(*this); }
