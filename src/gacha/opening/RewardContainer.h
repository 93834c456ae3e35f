#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"
#include "gacha/GachaContainerTileMode.h"

class AudioClip;
class PosterTileScript;
class RewardEntry;
class TokenTileScript;
class UITweenController;
enum class PosterTileMode : int;

// What all containers of rewards share: the item's own tile within a frame, stars, a lock, and what has become of it.
class RewardContainer : public Component {
    COMPONENT(RewardContainer, Component)
public:
    const Ref<SceneObject>& GetRevealTileObj() const { return mTileObj; }
    void SetPosterTileOnClickCallback(Callback<Ref<PosterTileScript>> callback);
    void ShowSkinConvertedToCurrency();
    void RefreshOverlay(); // whether it is sold or recruited

    void LockLoot();
    void Unlock(); // once
    void RevealNew();
    void ShowContentAfterNew();

    void OnClickToken(Ref<TokenTileScript> tile);

    Ptr<RewardEntry> Entry;
    GachaContainerTileMode TileMode = GachaContainerTileMode::Gacha;
    bool IsSold = false, IsRecruited = false;
    bool Locked = true;
    int Slot = 0; // on a tray

    // ---- Template
    Ref<Transform> TileSpawnPoint;
    Ref<UITweenController> RevealTween;
    Ref<SceneObject> RevealOnGridVFX;
    Ptr<AudioClip> LootRevealSound, LootRevealSoundGacha, LootUnlockSound;
    Ref<SceneObject> NewObject, IconHolderObject, LockedGroup, RecruitedGroup, SoldGroup;

protected:
    template <class Tile>
    Ref<Tile> ItemTile() const
    {
        return mTileObj ? mTileObj->GetComponent<Tile>() : nullptr;
    }
    // Fills the spawn point with the item's own tile; a tap on a token explains it.
    void MakeItemTile(bool showCurrencyAmount, PosterTileMode posterMode);
    void PlayEffect(const Ref<SceneObject>& effect, const Ptr<AudioClip>& sound, bool isInArena = false);

    Ref<SceneObject> mTileObj;
};
