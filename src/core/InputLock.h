#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class Button;
class IgnoreButtonInput;

// While the counter is above 0, input counts as locked. Whoever starts something that the player must not disturb holds a lock:
//
//     InputLock::Hold lock; // until the end of the scope
//
// A component of this class reports locks that last unusually long.
class InputLock : public Component {
    COMPONENT(InputLock, Component)
public:
    // Without `force` these do nothing while a battle plays its steps: then only LockBattle and UnlockBattle count.
    static void Lock(bool force = false);
    static void Unlock(bool force = false);
    static void LockBattle() { Lock(true); }
    static void UnlockBattle() { Unlock(true); }
    static int ForceUnlock(); // returns how many locks there were
    // With `checkBypass`, input counts as open while a modal popup has set the bypass for its own buttons.
    static bool IsLocked(bool checkBypass = false) { return mLockInputCount > 0 && !(checkBypass && mLockInputBypass); }
    static int lockInputCount() { return mLockInputCount; }
    // Takes or releases a lock that Unlock cannot release.
    static void R26SetHardLock(bool isHardLock);
    static void ForgetHardLock() { isHardLock = false; } // its lock has gone with all others

    // Releases its lock however the scope ends, if the lock counted.
    class Hold {
    public:
        explicit Hold(bool force = false) : m_counted(Counts(force)) { Lock(force); }
        Hold(const Hold&) = delete;
        ~Hold()
        {
            if (m_counted) Unlock(true);
        }

    private:
        bool m_counted;
    };

    // For tutorials: locks each touchable object of the scenes, except the given ones and buttons tagged "PreventLock".
    static void LockButtonInput(const List<Ref<SceneObject>>& buttonObjsToExclude = {});
    static void StopButtonLock();       // releases every object of the scenes
    static void StopButtonLockInList(); // releases those of the last LockButtonInput
    static const List<Ref<IgnoreButtonInput>>& GetIgnoreScriptsAll() { return ignoreScriptsAll; }

    List<Ref<Button>> allButtons() const; // at and below its own object

    void OnFrame() override;

    static inline bool mLockInputBypass = false;
    static inline bool isProcessingBattleActionData = false; // set while a battle plays its steps

private:
    static bool Counts(bool force); // whether Lock and Unlock do anything
    static void LockObject(SceneObject& object, bool locked);

    static inline int mLockInputCount = 0;
    static inline bool isHardLock = false;
    static inline List<Ref<IgnoreButtonInput>> ignoreScriptsAll; // of the last LockButtonInput

    float timer = 0;       // seconds for which input has been locked without a break
    size_t m_reported = 0; // how many of the thresholds have been reported; each is reported once
};
