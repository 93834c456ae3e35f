#pragma once
#include "engine/core/Map.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Animator;
class CurrencyData;
class GachaContainerTileScript;
class GachaEventData;
class GachaTrayBigContainerScript;
class Image;
class RewardEntry;
class Text;
class UITweenController;

// Another way to show what was won, which the room's template may start: rewards pass on two trays, each opens in the middle, and
// outfits that the player has already are counted as a currency. "Auto" in the opening of many leads to it.
class GachaTray : public Component {
    COMPONENT(GachaTray, Component)
public:
    void Begin(const List<Ptr<RewardEntry>>& entries); // of this opening
    void Reset();                                      // at its end

    void OnClickAuto(); // all that is still closed: cards fly out of the event's own box, then the trays run by themselves
    void NewGachaTrayRevealSequence() { m_reveal = StartRoutine(RevealSequence()); }
    void OnClickSkipTraySequence(); // on to the result
    void DisplayCounter(const Ptr<CurrencyData>& currency, int awarded);
    Routine CardFlyToCam(Ptr<RewardEntry> entry);
    void PopulateGachaBox(const Ptr<GachaEventData>& event);

    Map<std::string, int64_t> currencyCounters; // by currency: what the player had before the pull, then what has been shown

    // ---- Template
    Ref<SceneObject> BigTrayPanel, BigContainerParent, SmallContainerParent, SkipButton;
    Ref<GachaContainerTileScript> SmallContainerPrefab;
    Ref<GachaTrayBigContainerScript> BigContainerPrefab, FlyingContainerPrefab;
    List<Ref<SceneObject>> GachaTrayGridSmall, GachaTrayGridBig; // an anchor for each place
    Ref<UITweenController> ShowSmallTrayTween, HideSmallTrayTween, ShowSmallTrayButtonsTween, HideSmallTrayButtonsTween;
    Ref<Text> GachaCount, SkipButtonText;
    Ref<Image> CounterCurrencyIcon;
    Ref<Text> val_CounterCurrencyTotal;
    Ref<UITweenController> ShowCounterTween, HideCounterTween, ChangeCounterTween, TickUpCounterTween, ShowCounterNowTween;
    Ref<SceneObject> GachaBoxSpawnPoint, GachaFlyCardStartPoint, GachaBoxTitleBarGroup;
    Ref<Text> GachaBoxName;
    Ref<Animator> GachaBoxAnimator;
    Ref<SceneObject> Eye;      // where the player looks from; its scale is that of the flight's end
    float TrayTravelSpeed = 1; // seconds
    int mSmallTrayCenter = 3, mBigTrayCenter = 1;
    float CardFlySpawnRandom = 0.5f, CardFlyDestRandom = 0.5f, FlyingCardScale = 1.4f, CardFirstHeight = 1;
    float CardFlyDuration1 = 0.3f, CardFlyDuration2 = 0.3f; // seconds

private:
    Routine FlyAndReveal(List<Ptr<RewardEntry>> entries);
    Routine RevealSequence();
    Routine RevealOne(Ptr<RewardEntry> entry);
    Routine TurnSmall();
    void InitTrays();
    void ShiftTrays();
    template <class Container>
    void Place(List<Ref<Container>>& tray, const Ref<Container>& prefab, const Ref<SceneObject>& parent,
        const List<Ref<SceneObject>>& anchors, int slot, const Ptr<RewardEntry>& entry);
    template <class Container>
    void Shift(List<Ref<Container>>& tray, const List<Ref<SceneObject>>& anchors, size_t& next);
    Ptr<RewardEntry> Next(size_t& place) const { return place < m_entries.size() ? m_entries[place++] : nullptr; }
    Routine CountUp(Ptr<CurrencyData> currency, int64_t from, int64_t to, bool changes);

    List<Ptr<RewardEntry>> m_entries;
    List<Ref<GachaContainerTileScript>> GachaTraySmallTiles;
    List<Ref<GachaTrayBigContainerScript>> GachaTrayBigTiles;
    size_t mLastRewardIdxSmall = 0, mLastRewardIdxBig = 0; // the next entries to place
    RoutineHandle m_reveal, m_stars, m_counter;
    List<Ptr<RewardEntry>> m_new; // what the player did not have when the opening began
    bool isCounterVisible = false;
    std::string currentCurrencyID;
};
