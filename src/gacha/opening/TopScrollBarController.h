#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"
#include "gacha/opening/CardPackage.h"
#include "gacha/RewardItem.h"

class AudioClip;
class CanvasGroup;
class Text;
class TopScrollBarItem;
class UITweenController;

// The band above the package, on which everything runs past that the gacha can give. It runs faster while the player taps, and
// each star that lights up knocks out the superstars that have no more than that.
class TopScrollBarController : public Singleton<TopScrollBarController>, public ICardPackageObserver {
    COMPONENT(TopScrollBarController, Singleton<TopScrollBarController>)
public:
    void Populate(List<Ptr<RewardEntry>> possible);
    void ShowScrollBar();
    void HideScrollBar();
    void ResetShaderAlpha();
    void ShowAwesomeText();
    void StopLoopSound();
    void Subscribe(const Ref<ICardPackageObserver>& observer) { starAmountObservers.Add(observer); }
    void Unsubscribe(const Ref<ICardPackageObserver>& observer) { starAmountObservers.Remove(observer); }
    void ResetScrollBarDataForEachSinglePullGacha();
    std::string AwesomeTextByRarity() const;

    void DidLoadCardPackageData(CardPackController& package) override;
    void DidChangeTheAmountOfActivedStars(CardPackController& package) override;
    void DidChangeTheAmountOfTaps(CardPackController& package) override;
    void WillRevealCardPackage(CardPackController& package) override;
    void DidRevealExtraInformation(CardPackController& package, bool beginShowRecruitDisplay) override;
    void DidRevealCardPackageImmediately(CardPackController& package) override;

    void OnFrame() override;

    bool isLoadDone = false; // its pictures are there: the package may be tapped
    float ItemSpeed = 1;     // seconds for a step

    // ---- Template
    Ptr<AudioClip> ScrollingLoopSound;
    Ref<SceneObject> AwesomeText, ItemContainer;
    Ref<Text> AwesomeLabel;
    Ref<UITweenController> AwesomeText_Show, AwesomeText_Hide;
    Ref<TopScrollBarItem> ItemTemplate;
    Ref<CanvasGroup> BarCanvasGroup, ShadeCanvasGroup;

    static List<Ptr<RewardEntry>> FillStrip(const List<Ptr<RewardEntry>>& possible);

private:
    void Step();
    void PlaceTiles();
    Routine MakeTiles();
    Routine LoadPictures();
    Routine ShowWhenLoaded(Ref<TopScrollBarItem> last);
    Routine FadeTo(Ref<CanvasGroup> group, float from, float to);
    Routine PlayAwesomeText();

    List<Ref<TopScrollBarItem>> listCard; // in the order in which they were made
    List<Ref<TopScrollBarItem>> m_slots;  // those that still run, by their places
    List<Ref<ICardPackageObserver>> starAmountObservers;
    List<Ptr<RewardEntry>> mAllPossibleRewardItems;
    RewardItem CurrentRewardItem;
    float m_wantedSpeed = 1, m_way = 0; // of the present step, from 0 to 1
    int m_pushes = 0;                   // taps that make it faster
    RoutineHandle m_loading, m_headline;
};
