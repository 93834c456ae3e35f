#include "gacha/opening/RewardContainer.h"

#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "engine/audio/AudioClip.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "gacha/opening/GachaSequenceLoader.h"
#include "items/RewardEntry.h"
#include "items/tiles/ItemManager.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "items/tiles/TokenTileScript.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/SkinTileScript.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

static constexpr float kEffectScaleInArena = 200;

DESCRIBE(RewardContainer)
{
    FIELDS(TileSpawnPoint, RevealTween, LootRevealSound, LootRevealSoundGacha, LootUnlockSound)
    OPTIONAL_FIELDS(RevealOnGridVFX, TileMode)
    OPTIONAL_FIELDS(NewObject, IconHolderObject, LockedGroup, RecruitedGroup, SoldGroup)
}

void RewardContainer::MakeItemTile(bool showCurrencyAmount, PosterTileMode posterMode)
{
    using CurrencyMode = CurrencyTileScript::TileMode;
    Empty(TileSpawnPoint);
    SceneObject& parent = TileSpawnPoint->GetObject();
    mTileObj = ItemManager::Instance()->PopulateItemPanel(&parent, Entry,
        {.posterMode = posterMode,
            .currencyMode = showCurrencyAmount ? CurrencyMode::WithAmount : CurrencyMode::WithoutAmount,
            .explainsBeltsAndRunes = true});
    if (!mTileObj) return;
    EngineExtensions::ChangeLayer(*mTileObj, parent.GetLayer());
    if (const Ref<TokenTileScript> token = ItemTile<TokenTileScript>()) token->OnClickCallback = Bind(this, &RewardContainer::OnClickToken);
    const Ref<SkinTileScript> skin = ItemTile<SkinTileScript>();
    if (skin && Entry->ConvertedToItem) skin->ShowCurrencyBanner();
}

void RewardContainer::SetPosterTileOnClickCallback(Callback<Ref<PosterTileScript>> callback)
{
    if (const Ref<PosterTileScript> poster = ItemTile<PosterTileScript>()) poster->OnClickCallback = std::move(callback);
}

void RewardContainer::ShowSkinConvertedToCurrency()
{
    if (const Ref<SkinTileScript> skin = ItemTile<SkinTileScript>()) skin->ShowConvertedToCurrency();
}

void RewardContainer::RefreshOverlay()
{
    Switch(RecruitedGroup, IsRecruited);
    Switch(SoldGroup, IsSold);
}

// ---- Locked, then open

void RewardContainer::LockLoot()
{
    for (const Ref<SceneObject>& part : {IconHolderObject, LockedGroup}) Switch(part, false);
}

void RewardContainer::Unlock()
{
    if (!std::exchange(Locked, false)) return;
    Switch(IconHolderObject, true);
    Switch(LockedGroup, false);
    PlaySound(LootUnlockSound);
}

void RewardContainer::RevealNew()
{
    Switch(NewObject, true);
    const bool isAfterMatch = GachaSequenceLoader::HasInstance() && GachaSequenceLoader::Instance()->GachaMode == GachaModeEnum::PostMatch;
    PlayEffect(RevealOnGridVFX, LootRevealSound, isAfterMatch);
}

void RewardContainer::ShowContentAfterNew()
{
    Switch(NewObject, false);
    if (const Ref<CanvasGroup> group = TileSpawnPoint->GetComponent<CanvasGroup>()) group->SetAlpha(1);
    Switch(IconHolderObject, false);
}

void RewardContainer::PlayEffect(const Ref<SceneObject>& effect, const Ptr<AudioClip>& sound, bool isInArena)
{
    if (effect && mTileObj) {
        const Ref<SceneObject> shown = Instantiate(effect, mTileObj);
        if (isInArena) shown->GetTransform().SetLocalScale(Vector3(1, 1, 1) * kEffectScaleInArena);
        EngineExtensions::ChangeLayer(*shown, mTileObj->GetLayer());
    }
    PlaySound(sound);
}

// ---- Taps

void RewardContainer::OnClickToken(Ref<TokenTileScript> tile)
{
    InventoryModalsScript::ShowToken(tile->Token, PlayerInfoScript::Resources().GetTokenCount(tile->Token));
}
