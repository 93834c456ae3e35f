#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"

class AbilityState;
class AudioClip;
class AudioSource;
class PinMeter_R33;
class ScrollBar;
class Text;
enum class GemType : int;
enum class PlayerType : int;

// What the pin meter and its indicators hear of. A player's index is its side.
struct PinMeterEvent {
    static inline Event<int, int, int> onPinningEvent;     // index, gems left, gems at the start
    static inline Event<int, int, int> onStartPinEvent;    // index, gems at the start, health and shield together
    static inline Event<PlayerType, int> onPlayerHPChange; // of a pinned combatant: its health and shield together
    static inline Event<int, bool> onKickoutEvent;         // index, whether more gems were broken than it took
};

// The tug-of-war between the two sides. The server moves the marker from notch to notch; at an end the combatant of that side
// is pinned: 0 is the user's, the last notch the opponent's. The bar that players see is PinMeter_R33.
class PinMeterUI_R50 : public Singleton<PinMeterUI_R50> {
    COMPONENT(PinMeterUI_R50, Singleton<PinMeterUI_R50>)
public:
    void Init();                   // at the start of a battle
    void SetNotchCount(int count); // the marker keeps its relative place
    void Center(bool animate);
    void IncrementNotchIndex_R50(int index, bool animate); // moves the marker to that notch

    // Steps of the server. Each is over once its motion has begun.
    void MovePinMeter_R50(const std::string& data);
    void KickoutEvent(int playerIndex, bool extraPower);
    void StartPinEvent(int playerIndex, int gaugeCount, int pinCount);
    void PinningEvent(int playerIndex, int left, int total);
    void PlayerHPChangePinEvent(int playerIndex, int healthAndShield);

    bool IsPlayerPinned(int playerIndex) const;
    int GetNotchesLeftToPin(int playerIndex) const;
    int GetNotchCount() const { return notchCount; }
    float GetScrollbarValue(int index) const;

    void UpdateHPAndRelatedUI();                                          // the numbers of health and shield
    void UpdateShieldValueText();                                         // those of the shields alone
    static void UpdateShieldValueText(const Ref<Text>& label, int value); // "(40)", or nothing without a shield

    void ForcePin(int playerIndex, const Ptr<AbilityState>& move); // remembers the move that pins
    GemType GetPinMoveColor() const;                               // of that move; None without one
    void FreezeForAbilityUsage();                                  // a move that holds the marker was used

    void OnFrame() override;
    void OnPhysics() override;

    Ref<ScrollBar> scrollbar;
    List<Ref<Text>> hpLabels, shieldLabels; // for each side
    List<int> lastHpValues, lastShieldValues;
    Ptr<AudioClip> pinMeterSound;
    Ref<AudioSource> audioSource;
    int currentNotchIndex = -1; // until it is placed
    float currentScrollbarValue = 0.5f, destScrollbarValue = 0.5f;
    int notchCount = 0;
    bool frozenForAbilityUsage = false;
    Ref<SceneObject> PinMeterRoot_R33, PinMeterTemplate_R33;
    Ref<PinMeter_R33> mPinMeterR33Script; // none in battles against a faction's boss
    Ptr<AbilityState> currentPinAbilityState;

private:
    void SetCurrentNotchIndex(int index);
    void MoveToCurrentIndex(bool animate);
    Routine StartMoving();
    void ShowScrollbarValue(float value);

    RoutineHandle m_start;
};
