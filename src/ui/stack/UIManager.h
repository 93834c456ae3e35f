#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "engine/core/Routine.h"
#include "ui/stack/UIScreen.h"

#include <deque>

class Scene;
enum class LoadMode;

// The stack of screens. Pushes and pops wait in one queue, and each frame starts at most one, when none is running.
//
//     UIManager::Instance()->QueuePush("frontEnd_store", nullptr, false);
//     if (Ref<RosterScreen> roster = UIManager::Instance()->TryGetScreen<RosterScreen>()) ...
class UIManager : public Singleton<UIManager> {
    COMPONENT(UIManager, Singleton<UIManager>)
public:
    void Init(bool force);
    static bool InitDone() { return m_InitDone; }

    // `shortName`: of the template. `showOnTop` lifts the screen above all others; it takes a parameter bag.
    void QueuePush(const std::string& shortName, Ptr<ScreenInfo> info = nullptr, bool showOnTop = false);
    // The next screen that no pop waits for, or none. With `overlapTransition` the screen below gets no focus calls.
    Ref<UIScreen> QueuePop(bool overlapTransition = false);
    // Down to and including the top-most screen of that class.
    Ref<UIScreen> QueuePop(const ClassInfo& screen);
    template <class T>
    Ref<T> QueuePop()
    {
        return As<T>(QueuePop(ClassOf<T>()));
    }
    // Down to that screen, which stays.
    void QueuePopToScreen(const ClassInfo& screen);
    template <class T>
    void QueuePopToScreen()
    {
        QueuePopToScreen(ClassOf<T>());
    }
    void QueuePopToClearStack();
    // One after the other, through their Back.
    void CloseTheseScreens(const List<Ref<UIScreen>>& screens);

    // Without the queue.
    void ClearStackImmediate();
    void DestroyScreenImmediate(const Ref<UIScreen>& screen);
    void WarmupScreen(const std::string& shortName); // makes it in advance, switched off

    Ref<UIScreen> TopScreen() const { return GetScreenAt(0); }
    Ref<UIScreen> PendingTopScreen() const { return GetScreenAt(1); } // on top once the top one is gone
    Ref<UIScreen> UnderTopScreen() const { return GetScreenAt(1); }
    List<Ref<UIScreen>> GetTopScreenDelta() const { return {GetScreenAt(0), GetScreenAt(1)}; }
    // The live screen of exactly that class, stacked or kept for later.
    Ref<UIScreen> GetScreen(const ClassInfo& screen) const { return cache.Get(&screen); }
    template <class T>
    Ref<T> GetScreen() const
    {
        return As<T>(GetScreen(ClassOf<T>()));
    }
    // The same, once it has been set up.
    template <class T>
    Ref<T> TryGetScreen() const
    {
        Ref<T> screen = GetScreen<T>();
        return m_InitDone && screen && screen->HasBeenSetup ? screen : nullptr;
    }
    const List<Ref<UIScreen>>& GetAllScreens() const { return pseudoStack; } // the top first
    int ScreenCount() const { return pseudoStack.Count(); }
    int QueueCount() const { return int(queue.size()); }
    bool HasUnprocesssedScreens() const { return !queue.empty(); }
    // No screen comes or goes, and none waits for its turn: whoever asks for one now will see it.
    bool IsIdle() const { return !isScreenBusy && queue.empty() && !OutroTweenActive; }
    bool isOutroTweenActive() const { return OutroTweenActive; }
    int GetMaxLayer() const; // the highest sorting order of the stacked screens, or -1

    void DisplayCurrentScreen(bool show);
    Routine CacheScreens();
    bool IsScreenCachingDone() const { return screensAreCached; }

    // Switches of the server for features, by name.
    static bool IsGateActive(std::string_view gate);
    static List<std::string> ParseLeanplumCommaDelimited(std::string_view text);
    static bool DevFaction_SecurityUpdate_Active() { return IsGateActive("gate_faction_security"); }
    static bool DevR15_2_Active() { return IsGateActive("r15_2"); }
    static bool DevR15_BETA_Active() { return IsGateActive("r15_beta"); }
    static bool DevR16_Active() { return IsGateActive("r16"); }
    static bool DevTargetOffer_Active() { return IsGateActive("gate_target_offer"); }
    static bool SocialBlog_Active() { return IsGateActive("gate_enable_in_game_browser"); }
    static bool TermOfUseToast_Active() { return IsGateActive("gate_enable_term_of_use_toast"); }

    void OnEnabled() override;
    void OnFrame() override;
    void OnDestroyed() override;

    bool isScreenBusy = false;                    // a push or pop runs; features may hold the queue by it
    Event<const ClassInfo&, bool> onScreenQueued; // the class, and whether it is a pop
    Event<Ref<UIScreen>> onScreenPushed;          // it exists, its push routine comes next
    Event<Ref<UIScreen>> onScreenPostPushed;
    Event<Ref<UIScreen>> onScreenPopped; // its pop routine is over
    Event<Ref<UIScreen>> onScreenDisabled;

    // Modes that the servers have switched off are not offered.
    static inline bool enablePVE = true;
    static inline bool enablePVP = true;
    static inline bool enableLTE = true;
    static inline bool enableFF = true;
    static inline bool Consumable_r11_Active = true;

private:
    struct QueuedScreen {
        Ref<UIScreen> screen; // for a push a template or a live one
        Ptr<ScreenInfo> info;
        bool popIt = false;
    };

    Ref<UIScreen> GetScreenAt(size_t index) const { return index < pseudoStack.size() ? pseudoStack[index] : nullptr; }
    Ref<UIScreen> GetNextUnpoppedScreen() const;
    static bool WaitsForData(std::string_view shortName);
    Routine PushWhenDataIsThere(std::string shortName, Ptr<ScreenInfo> info, bool showOnTop);
    void LiftAboveAll(ScreenInfo& info) const;
    bool IsOutroPlaying() const;
    void QueuePushImmediate();
    void DropWaitingChanges();
    Routine Run(QueuedScreen entry);
    Routine Push(QueuedScreen entry);
    Routine Pop(Ref<UIScreen> screen);
    Routine CloseOneByOne(List<Ref<UIScreen>> screens);
    void Remember(const Ref<UIScreen>& screen, const std::string& shortName);
    void Forget(const Ref<UIScreen>& screen);
    void Drop(const Ref<UIScreen>& screen);
    void CoverWhatLiesBelow();
    void OnSceneLoaded(Ref<Scene> scene, LoadMode mode);

    static inline bool m_InitDone = false;
    List<Ref<UIScreen>> pseudoStack; // the top first
    std::deque<QueuedScreen> queue;
    Map<const ClassInfo*, Ref<UIScreen>> cache; // the live screen of each class
    Map<std::string, Ref<UIScreen>> m_CacheByPrefabShortName;
    bool screensAreCached = false;
    bool hasQueue = false; // Init has run on this instance
    bool OutroTweenActive = false;
    Ref<UIScreen> m_leaving;    // whose outro that is
    Ref<UIScreen> screenToPush; // the push that waits for it
    Ptr<ScreenInfo> infoToPush;
    Ref<UIScreen> m_pushed; // new on the stack by the push that runs
};
