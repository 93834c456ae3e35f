#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"
#include "gacha/GachaContainerTileMode.h"

class AudioClip;
class PosterTileScript;
class RewardEntry;
class TokenTileScript;
class UITweenController;
class ZQXText;
enum class PosterTileMode : int;

// One reward in the summary of opened bags: the item's own tile, and below it how many.
class GrabbagContainerTileScript : public Component {
    COMPONENT(GrabbagContainerTileScript, Component)
public:
    void Populate(const Ptr<RewardEntry>& entry, PosterTileMode posterMode);
    void ResetContainer();
    const Ref<SceneObject>& GetRevealTileObj() const { return mTileObj; }
    void SetTileSpawnPointPosition(); // of a skin: nearer to its superstar
    void SetPosterTileOnClickCallback(Callback<Ref<PosterTileScript>> callback);
    void ShowSkinConvertedToCurrency();

    void RevealContent(bool onGrid);
    void RevealNew();
    void ShowContentAfterNew();
    void Unlock();

    void OnClickPoster(Ref<PosterTileScript> tile);
    void OnClickToken(Ref<TokenTileScript> tile);

    Ptr<RewardEntry> Entry;
    GachaContainerTileMode TileMode = GachaContainerTileMode::Gacha;
    bool IsSold = false, IsRecruited = false;
    bool Locked = true;

private:
    template <class Tile>
    Ref<Tile> ItemTile() const;
    void PopulateGachaRevealTile(PosterTileMode posterMode);
    void ShowPosterAmount(PosterTileScript& tile);
    void PlayEffect(const Ref<SceneObject>& effect, const Ptr<AudioClip>& sound, bool isInArena);

    Ref<Transform> TileSpawnPoint;
    Ref<UITweenController> RevealTween;
    Ref<SceneObject> UnlockLootOnGridVFX, RevealOnGridVFX;
    Ptr<AudioClip> LootRevealSound, LootRevealSoundGacha, LootUnlockSound;
    // Plain, in training points, in the currency of second skins, in shards.
    Ref<ZQXText> lblAmount, lblAmountWithTP, lblAmountWithSpindle, lblAmountWithShard;
    Ref<SceneObject> objAmount, objAmountWithTP, objAmountWithSpindle, objAmountWithShard;
    Ref<SceneObject> mTileObj;
};
