#include "ui/stack/UIManager.h"

#include "app/assets/ZQXLODManager.h"
#include "app/home/HomeScreenEventHub.h"
#include "app/home/MainMenuController.h"
#include "app/home/TopMenuController.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/Reset.h"
#include "engine/core/Text.h"
#include "engine/input/EventSystem.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Scene.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "store/screen/StoreConfirmModalLoader.h"
#include "store/screen/StoreConfirmModals.h"
#include "store/StoreRequests.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/ReadingPause.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIScreenR42.h"
#include "ui/stack/UITemplates.h"
#include "ui/tweens/UITweenController.h"

static constexpr std::string_view kHomeRoot = "frontEnd_main_menu_root"; // is never popped
static constexpr std::string_view kStore = "frontEnd_store";
static constexpr double kLongestWait = 40;  // seconds, for data that a screen needs: a request that is lost is sent again after 30
static constexpr double kDragInches = 0.06; // a finger that moves less far still clicks
// These gates are open until the server has sent its own list.
static constexpr std::string_view DEFAULT_GATES = "gate_skin,gate_faction_v2,gate_faction_wars,gate_hc_contract,gate_pvp_v2_update,"
                                                  "gate_interstitial_ads,gate_chat_access_manager,gate_zip_from_cdn,trainer,gate_rbe";

DESCRIBE(UIManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

// ---- Life

void UIManager::Init(bool force)
{
    if (m_InitDone && !force) return;
    DropWaitingChanges();
    pseudoStack.clear();
    cache.clear();
    m_CacheByPrefabShortName.clear();
    screensAreCached = false;
    hasQueue = true;
    UITemplates::Initialize({"Prefabs/prefabs_ui.json"});
    UITemplates::UpdatePathsByGates();
    EventSystem::Current().dragThreshold = float(int(double(Device::Facts().dotsPerInch) * kDragInches));
    m_InitDone = true;
}

static const OnReload s_reset([] {
    UIManager::enablePVE = UIManager::enablePVP = UIManager::enableLTE = UIManager::enableFF = UIManager::Consumable_r11_Active = true;
});

void UIManager::OnEnabled() { Follow(this, SceneManager::onSceneLoaded, &UIManager::OnSceneLoaded); }

void UIManager::OnSceneLoaded(Ref<Scene> scene, LoadMode)
{
    if (hasQueue || !SpindleStartUpScene::IsReady()) return;
    LogWarning("Reinitializing UIManager after loading level: " + scene->GetName());
    Init(true);
}

void UIManager::OnDestroyed()
{
    if (Instance().get() == this) m_InitDone = false;
    Singleton::OnDestroyed();
}

void UIManager::OnFrame()
{
    if (!m_InitDone || (TopMenuController::HasInstance() && TopMenuController::Instance()->isClaimingDailyReward)) return;
    if (OutroTweenActive && !IsOutroPlaying()) QueuePushImmediate();
    if (!isScreenBusy && !queue.empty()) {
        QueuedScreen entry = std::move(queue.front());
        queue.pop_front();
        if (entry.screen) StartRoutine(Run(std::move(entry)));
        else CoverWhatLiesBelow(); // it has gone meanwhile, and nothing else may come
    }
    for (size_t i = 0; i < pseudoStack.size(); ++i) // a screen may close others
        if (const Ref<UIScreen> screen = pseudoStack[i]) Guarded("ManagedUpdate", [&] { screen->ManagedUpdate(); });
}

// ---- Asking for a screen

bool UIManager::WaitsForData(std::string_view shortName)
{
    if (!SpindleStartUpScene::HasInstance()) return false;
    const SpindleStartUpScene& start = *SpindleStartUpScene::Instance();
    switch (ScreenFacts::Of(shortName).waitsFor) {
    case ScreenData::None: return false;
    case ScreenData::Superstars: return start.ShouldWaitForSSData;
    case ScreenData::Perks: return start.ShouldWaitForPerkData;
    case ScreenData::Campaign: return start.ShouldWaitForPVEData;
    case ScreenData::Offers: return start.ShouldWaitForOffersData;
    }
    return false;
}

static bool CampaignFailed() { return SpindleStartUpScene::HasInstance() && SpindleStartUpScene::Instance()->PVEDataError; }

Routine UIManager::PushWhenDataIsThere(std::string shortName, Ptr<ScreenInfo> info, bool showOnTop)
{
    const double end = Clock::Real() + kLongestWait;
    {
        ICWaitIndicator::Hold ring;
        if (shortName == kStore) Multiplayer::GetOffers()->Execute();
        while (WaitsForData(shortName) && Clock::Real() < end) co_await Seconds(0.3);
    }
    if (!WaitsForData(shortName)) co_return QueuePush(shortName, info, showOnTop);
    if (const Ref<UIScreen> top = TopScreen()) top->OnFocus();                      // it has made room
    if (const Ref<SimplePopupController> popup = SimplePopupController::Instance()) // the reply is lost
        popup->ShowMessage(ZQXLocalization::Get("!!WARNING_CONNECTIONERROR"), ZQXLocalization::Get("!!SERVER_RESPONSE_REQUEST_TIMEOUT"));
}

// They may have been let go since it was last seen. Threads make them while the page below leaves.
static void PaintPictures(const UIScreen& screen)
{
    for (const Ref<Image>& image : screen.GetComponentsBelow<Image>(Inactive::Include))
        if (const Ptr<Sprite>& sprite = image->GetSprite()) sprite->GetTexture()->PaintAhead();
}

void UIManager::QueuePush(const std::string& shortName, Ptr<ScreenInfo> info, bool showOnTop)
{
    if (shortName.empty()) return;
    if (WaitsForData(shortName)) {
        StartRoutine(PushWhenDataIsThere(shortName, std::move(info), showOnTop));
        return;
    }
    if (ScreenFacts::Of(shortName).waitsFor == ScreenData::Campaign && CampaignFailed()) {
        if (Ref<SimplePopupController> popup = SimplePopupController::Instance())
            popup->ShowMessage(ZQXLocalization::Get("!!R48_PVE_DATA_ERROR_TITLE"), ZQXLocalization::Get("!!R48_PVE_DATA_ERROR_CONTENT"));
        return;
    }

    Ref<UIScreen> screen = m_CacheByPrefabShortName.Get(shortName);
    if (!screen) {
        screen = UITemplates::GetPrefabComponent<UIScreen>(shortName);
        if (!screen) return LogError("No template of a screen is called '" + shortName + "'");
        screen->m_PrefabShortName = shortName;
    }
    PaintPictures(*screen);
    if (info && showOnTop && !pseudoStack.empty()) LiftAboveAll(*info);

    const Ref<UIScreen> top = TopScreen();
    if (top && top->IsClosing()) top->Close();                                    // its outro would be cut short by the one below
    const bool leavesTitle = screen->KeepUnderlyingScreen && shortName != kStore; // a popup leaves the page below it in sight
    if (!leavesTitle && TopMenuTitleBarController::HasInstance()) TopMenuTitleBarController::Instance()->HideTitleBar(false, shortName);
    if (shortName == kStore) screen->KeepUnderlyingScreen = !info || !info->TryGet<bool>("DontKeepUnderlyingScreen");
    if (shortName == "frontEnd_subs_offer_details_r32" && TutorialController::HasInstance() &&
        TutorialController::Instance()->IsBlockActive("Reactivation"))
        return;

    // A popup that comes while the top one makes room for another screen lies on that one, and not on what has faded out.
    const bool isOverNext = OutroTweenActive && screenToPush && screenToPush != screen && screen->KeepUnderlyingScreen;
    if (isOverNext) QueuePushImmediate();
    screenToPush = screen;
    infoToPush = std::move(info);
    if (isOverNext) return QueuePushImmediate();
    const bool isOnTop = top && &top->GetClass() == &screen->GetClass();
    m_leaving = nullptr;
    // Two fingers: an overlay that was asked for just before will lie between them, and later leave the one below as it is.
    const bool isBelowOverlay = std::any_of(queue.begin(), queue.end(),
        [](const QueuedScreen& entry) { return !entry.popIt && entry.screen && entry.screen->KeepUnderlyingScreen; });
    if (top && !isOnTop && top->TweenAutomatically && !top->PreventTweens && !screen->KeepUnderlyingScreen && !isBelowOverlay) {
        OutroTweenActive = true;
        m_leaving = top;
        if (top->RunOutroWithCallback(Bind(this, &UIManager::QueuePushImmediate))) return;
    }
    QueuePushImmediate();
}

void UIManager::LiftAboveAll(ScreenInfo& info) const
{
    int order = GetMaxLayer();
    if (order < 0) return;
    ++order;
    if (StoreConfirmModalLoader::HasInstance() && StoreConfirmModalLoader::Instance()->modalShown && StoreConfirmModals::HasInstance())
        order = std::max(order, StoreConfirmModals::Instance()->GetStoreConfirmModalLayer() + 1);
    info.Add("r37_need_show_on_top", true);
    info.Add("r37_new_sorting_order", order);
}

// An outro that is cut short or loses its screen never calls back.
bool UIManager::IsOutroPlaying() const
{
    if (!m_leaving || !m_leaving->GetObject().IsActive()) return false;
    const bool playsTween = m_leaving->OutroTween && !As<UIScreenR42>(m_leaving);
    return !playsTween || m_leaving->OutroTween->AnyTweenPlaying();
}

void UIManager::QueuePushImmediate()
{
    OutroTweenActive = false;
    // A second push during the outro has taken the place of the first, and each outro that ends comes here.
    const Ref<UIScreen> screen = std::exchange(screenToPush, nullptr);
    if (!screen) return;
    queue.push_back({screen, std::exchange(infoToPush, nullptr)});
    onScreenQueued(screen->GetClass(), false);
}

// ---- Asking to close

Ref<UIScreen> UIManager::GetNextUnpoppedScreen() const
{
    return GetScreenAt(size_t(std::count_if(queue.begin(), queue.end(), [](const QueuedScreen& entry) { return entry.popIt; })));
}

Ref<UIScreen> UIManager::QueuePop(bool overlapTransition)
{
    const Ref<UIScreen> screen = GetNextUnpoppedScreen();
    if (!screen || screen->m_PrefabShortName == kHomeRoot) return nullptr;
    screen->PreventTweens = true;
    screen->overlapTransition = overlapTransition;
    queue.push_back({screen, nullptr, true});
    onScreenQueued(screen->GetClass(), true);
    return screen;
}

Ref<UIScreen> UIManager::QueuePop(const ClassInfo& type)
{
    if (!GetScreen(type)) return nullptr;
    while (Ref<UIScreen> popped = QueuePop(false))
        if (&popped->GetClass() == &type) return popped;
    return nullptr;
}

void UIManager::QueuePopToScreen(const ClassInfo& type)
{
    if (!GetScreen(type)) return;
    for (Ref<UIScreen> next = GetNextUnpoppedScreen(); next && &next->GetClass() != &type; next = GetNextUnpoppedScreen())
        if (!QueuePop(false)) return;
}

void UIManager::QueuePopToClearStack()
{
    for (size_t i = 1; i < pseudoStack.size(); ++i)
        if (pseudoStack[i]) pseudoStack[i]->PreventTweens = true;
    while (QueuePop(false)) {}
}

void UIManager::CloseTheseScreens(const List<Ref<UIScreen>>& screens) { StartRoutine(CloseOneByOne(screens)); }

Routine UIManager::CloseOneByOne(List<Ref<UIScreen>> screens)
{
    for (const Ref<UIScreen>& screen : screens) {
        if (!screen) continue;
        screen->Back();
        co_await Until([&] { return !screen; });
    }
}

// ---- Changing the stack

// A screen that has faded out may lie higher than the one that covers it now.
static void CatchTouches(const UIScreen& screen, bool catches)
{
    if (const Ref<CanvasRayCaster> caster = screen.GetComponent<CanvasRayCaster>()) caster->SetComponentEnabled(catches);
}

// Whatever goes wrong in a screen's own code, the stack goes on.
Routine UIManager::Run(QueuedScreen entry)
{
    isScreenBusy = true;
    m_pushed = nullptr;
    bool failed = false;
    try {
        co_await (entry.popIt ? Pop(entry.screen) : Push(entry));
    } catch (...) {
        ReportException("change of screens");
        failed = true;
    }
    if (!failed) co_return;
    isScreenBusy = false;
    if (entry.popIt) co_return;
    if (m_pushed) {
        Drop(m_pushed);
        DestroyScreenImmediate(m_pushed);
    }
    CoverWhatLiesBelow();
    const Ref<UIScreen> top = TopScreen();
    if (!top || !entry.screen || &top->GetClass() == &entry.screen->GetClass()) co_return;
    CatchTouches(*top, true);
    top->OnFocus(); // it played its outro for a screen that never came
}

static void TellTutorial(const Ref<UIScreen>& screen)
{
    if (NewbieModularFTUEController::HasInstance())
        NewbieModularFTUEController::Instance()->CallModularFTUEAction(ModularFTUEAction::onScreenLoad, screen->m_PrefabShortName);
}

// Canvases lie in the order in which they were switched on.
static void MoveToFront(UIScreen& screen)
{
    const Ref<Canvas> canvas = screen.rootCanvas();
    if (!canvas || !canvas->IsComponentEnabled()) return;
    canvas->SetComponentEnabled(false);
    canvas->SetComponentEnabled(true);
}

// Nothing that was pushed before may hide a popup or sheet: the popup that opened it may have left a higher one visible beneath itself.
static void LiftToOthers(const UIScreen& screen, const List<Ref<UIScreen>>& stack)
{
    if (!screen.IsSheet()) return;
    const Ref<Canvas> canvas = screen.GetComponent<Canvas>();
    for (const Ref<UIScreen>& other : stack) {
        const Ref<Canvas> below = other && other->IsSheet() ? other->GetComponent<Canvas>() : nullptr;
        if (below && below->GetSortingOrder() > canvas->GetSortingOrder())
            canvas->SetSortingOrder(below->GetSortingOrder()); // the one that came later lies in front
    }
}

// Only the top screen leaves for the next one. Others may still stand below it, home and popups among them: they wait out of sight.
// A popup lies before a page, and also makes room for one that leaves the others in sight.
void UIManager::CoverWhatLiesBelow()
{
    bool isBelowPage = false, isBelowWholePage = false;
    for (size_t i = 0; i < pseudoStack.size(); ++i) { // the top first; a screen may close others
        const Ref<UIScreen> screen = pseudoStack[i];
        if (!screen) continue;
        screen->SetCovered(isBelowWholePage || (isBelowPage && screen->IsSheet()));
        isBelowPage = isBelowPage || !screen->IsSheet();
        isBelowWholePage = isBelowWholePage || screen->IsWholePage();
    }
}

// The next screen was asked for before this one stood, as links do. Its intro must not bring it back below that.
static void StayGone(const UIScreen& screen)
{
    if (screen.IntroTween) screen.IntroTween->End();
    if (screen.OutroTween && !screen.OutroTween->AnyTweenPlaying()) screen.OutroTween->ForceEnd();
}

static void BeginReadingPause(const UIScreen& screen)
{
    if (screen.IsSheet()) ReadingPause::Begin();
    else if (screen.KeepUnderlyingScreen) ReadingPause::BeginAtFinger(); // a panel of the page
    else ReadingPause::BeginPage();
}

Routine UIManager::Push(QueuedScreen entry)
{
    std::optional<ICWaitIndicator::Hold> ring;
    if (ZQXLODManager::IsLowEndDevice()) {
        ring.emplace(false);
        co_await NextFrame();
    }
    const ClassInfo& type = entry.screen->GetClass();
    const Ref<UIScreen> top = TopScreen();
    const bool isOnTop = top && &top->GetClass() == &type;
    Ref<UIScreen> screen = GetScreen(type);
    if (!screen) {
        screen = m_pushed = UIScreen::Create(entry.screen, false);
        Remember(screen, screen->m_PrefabShortName);
    } else if (!isOnTop) {
        m_pushed = screen;
        screen->SetCovered(false);
        screen->GetObject().SetActive(true);
        MoveToFront(*screen); // before all that was pushed since
        if (screen->HasBeenSetup) {
            screen->PreventTweens = true;
            screen->OnFocus();
        } else {
            UIScreen::RunSetup(*screen);
        }
        screen->PreventTweens = false;
    }
    onScreenPushed(screen);
    TellTutorial(screen);
    if (!isOnTop) {
        Drop(screen);
        pseudoStack.Insert(0, screen);
    }

    UIToolTipController::CloseIfOpen(); // it tells about something that is now covered
    co_await screen->PushRoutine(entry.info);

    isScreenBusy = false;
    ring.reset();
    if (!screen) co_return; // the stack was cleared meanwhile
    LiftToOthers(*screen, pseudoStack);
    CoverWhatLiesBelow();
    BackButtonManager::Listen(Bind(screen.get(), &UIScreen::Back));
    if (top && !isOnTop) {
        if (m_leaving == top && top->OutroTween) CatchTouches(*top, false);
        top->OnLostFocus();
    }
    CatchTouches(*screen, true);
    onScreenPostPushed(screen);
    if (isOnTop) {
        if (m_leaving == screen) screen->RunIntroWithCallback([] {}); // it left for itself, as it came on top meanwhile
        co_return;
    }
    BeginReadingPause(*screen);
    screen->PostPush();
    if (m_leaving == screen) StayGone(*screen);
}

Routine UIManager::Pop(Ref<UIScreen> screen)
{
    const std::string shortName = screen->m_PrefabShortName;
    BackButtonManager::StopListening(Bind(screen.get(), &UIScreen::Back));
    try {
        co_await screen->PopRoutine();
    } catch (...) {
        ReportException("PopRoutine of " + shortName); // the screen is removed all the same
    }
    if (!screen) { // the stack was cleared meanwhile
        isScreenBusy = false;
        co_return;
    }

    onScreenPopped(screen);
    const bool comesAgain = std::any_of(queue.begin(), queue.end(), [&](const QueuedScreen& entry) { return entry.screen == screen; });
    const bool overlaps = screen->overlapTransition;
    pseudoStack.Remove(screen);
    if (screen->destroyOnPop && !comesAgain) {
        Forget(screen);
        DestroySoon(&screen->GetObject());
    } else {
        screen->GetObject().SetActive(false);
    }
    screen->SetCovered(false); // what shows it may outlive it
    if (queue.empty()) CoverWhatLiesBelow();
    onScreenDisabled(screen);

    const Ref<UIScreen> top = TopScreen();
    if (top && !overlaps && queue.empty()) {
        ReadingPause::BeginPage(); // a price may lie where he has closed the last one
        CatchTouches(*top, true);
        top->OnFocus();
        top->OnFocusAfterClickBack();
        top->OnFocus(shortName);
    }
    if (top) TellTutorial(top);
    isScreenBusy = false;
}

void UIManager::Remember(const Ref<UIScreen>& screen, const std::string& shortName)
{
    cache.Set(&screen->GetClass(), screen);
    m_CacheByPrefabShortName.Set(shortName, screen);
}

void UIManager::Forget(const Ref<UIScreen>& screen)
{
    cache.Remove(&screen->GetClass());
    m_CacheByPrefabShortName.Remove(screen->m_PrefabShortName);
}

// Takes it off the stack and off the back key, without destroying it.
void UIManager::Drop(const Ref<UIScreen>& screen)
{
    pseudoStack.Remove(screen);
    if (screen) BackButtonManager::StopListening(Bind(screen.get(), &UIScreen::Back));
}

// Also drops the push that waits for an outro, which would otherwise arrive in the next scene.
void UIManager::DropWaitingChanges()
{
    queue.clear();
    screenToPush = nullptr;
    infoToPush = nullptr;
    OutroTweenActive = false;
}

void UIManager::ClearStackImmediate()
{
    DropWaitingChanges();
    for (const Ref<UIScreen>& screen : std::exchange(pseudoStack, {})) {
        if (!screen) continue;
        Drop(screen);
        onScreenPopped(screen);
        DestroySoon(&screen->GetObject());
    }
    cache.clear();
    m_CacheByPrefabShortName.clear();
}

void UIManager::DestroyScreenImmediate(const Ref<UIScreen>& screen)
{
    if (!screen) return;
    const Ref<UIScreen> gone = screen; // the caller's reference may lie in the stack
    Forget(gone);
    DestroySoon(&gone->GetObject());
    pseudoStack.Remove(gone);
    CoverWhatLiesBelow();
    onScreenDisabled(gone);
}

void UIManager::WarmupScreen(const std::string& shortName)
{
    if (const Ref<UIScreen> known = m_CacheByPrefabShortName.Get(shortName)) {
        known->destroyOnPop = false;
        return;
    }
    const Ref<UIScreen> prefab = UITemplates::GetPrefabComponent<UIScreen>(shortName);
    if (!prefab) return;
    if (GetScreen(prefab->GetClass())) return LogError("'" + shortName + "' has the class of a screen that is already there");
    const Ref<UIScreen> screen = UIScreen::Create(prefab, false);
    screen->m_PrefabShortName = shortName;
    screen->destroyOnPop = false;
    screen->GetObject().SetActive(false);
    Remember(screen, shortName);
}

// ---- Queries

int UIManager::GetMaxLayer() const
{
    int highest = -1;
    for (const Ref<UIScreen>& screen : pseudoStack)
        if (const Ref<Canvas> canvas = screen ? screen->GetComponent<Canvas>() : nullptr)
            highest = std::max(highest, canvas->GetSortingOrder());
    return highest;
}

void UIManager::DisplayCurrentScreen(bool show)
{
    if (!SceneFlowManager::InFrontEnd()) return;
    const Ref<UIScreen> top = TopScreen();
    if (top && top->m_PrefabShortName != kHomeRoot) return top->GetObject().SetActive(show);
    if (!top) LogWarning("DisplayCurrentScreen - TopScreen returned null!!! default to main menu");
    if (MainMenuController::HasInstance()) MainMenuController::Instance()->GetObject().SetActive(show);
    HomeScreenEventHub::EmitEventInTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, false);
    HomeScreenEventHub::EmitEventInTopic(HomeScreenEventHub::SHOW_PROFILE_PANEL, false);
}

Routine UIManager::CacheScreens()
{
    co_await NextFrame();
    screensAreCached = true;
}

bool UIManager::IsGateActive(std::string_view gate)
{
    const std::string gates = SpindleStartUpScene::IsBlueprintsLoaded() ? SpindleSessionManager::BlueprintFeatureGateStr() : "";
    if (!gates.empty()) return gates.find(gate) != std::string::npos;

    static const List<std::string> defaults = ParseLeanplumCommaDelimited(DEFAULT_GATES);
    return defaults.Contains(gate);
}

List<std::string> UIManager::ParseLeanplumCommaDelimited(std::string_view text)
{
    List<std::string> parts;
    for (const std::string& piece : Split(text, ','))
        if (const std::string part(Trim(piece)); !part.empty() && !parts.Contains(part)) parts.Add(part);
    return parts;
}
