#pragma once
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class AudioClip;
class RewardEntry;
class UITweenController;

// The closed container of a reward on the large tray. Its stars are stamped on it, the last one breaks it open.
class GachaTrayBigContainerScript : public Component {
    COMPONENT(GachaTrayBigContainerScript, Component)
public:
    void Populate(const Ptr<RewardEntry>& entry, bool populateRevealTile, bool populateStar);
    void ResetContainer();
    void PopulateGachaRevealTile(const Ptr<RewardEntry>& entry, bool showCurrencyAmount);
    void ShowStars();
    Routine ShowStarSequence();
    Routine ShowShatter();
    void RevealContent(bool onGrid);
    void PlayNotNewVFX();
    void PlaySkinDuplicateTween(); // both only for skins
    void PlaySkinFlipOverTween();

    static float BeamAngle(int star, float increment); // of the light beam: to both sides by turns, wider each time

    Ptr<RewardEntry> Entry;
    int Slot = 0; // on the tray
    int mCurrentRarityIdx = 0;
    float StarStampInterval = 0.7f;     // s
    float LightBeamAngleIncrement = 20; // degrees

    // ---- Parts of the template
    Ref<SceneObject> shell, starParent, stampSpawnPoint, stampPrefab, shatterPrefab, notNewPrefab;
    List<Ref<SceneObject>> RarityStars;
    List<Ref<UITweenController>> starTweens; // one for each star
    Ptr<AudioClip> stampSound, shatterSound, notNewSound;

private:
    Routine StampStar();
    void PaintShell(SceneObject& object) const;

    Ref<SceneObject> m_tile, m_shatter;
};
