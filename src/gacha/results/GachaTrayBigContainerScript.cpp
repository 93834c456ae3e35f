#include "gacha/results/GachaTrayBigContainerScript.h"

#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Tween.h"
#include "engine/audio/AudioClip.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "items/RewardEntry.h"
#include "items/tiles/ItemManager.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/SkinTileScript.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(GachaTrayBigContainerScript)
{
    FIELDS(shell, starParent, stampSpawnPoint)
    FIELD(RarityStars).Size(6);
    OPTIONAL_FIELDS(stampPrefab, shatterPrefab, notNewPrefab, starTweens, stampSound, shatterSound, notNewSound, StarStampInterval,
        LightBeamAngleIncrement)
}

// ---- Filling it

void GachaTrayBigContainerScript::Populate(const Ptr<RewardEntry>& entry, bool populateRevealTile, bool populateStar)
{
    Entry = entry;
    ResetContainer();
    PaintShell(GetObject());
    if (populateRevealTile) PopulateGachaRevealTile(entry, true);
    if (populateStar) ShowStars();
}

void GachaTrayBigContainerScript::ResetContainer()
{
    for (Ref<SceneObject>* part : {&m_tile, &m_shatter})
        if (const Ref<SceneObject> old = std::exchange(*part, nullptr)) DestroySoon(*old);
    Switch(shell, true);
    for (const Ref<SceneObject>& star : RarityStars)
        if (const Ref<Image> image = star ? star->GetComponentBelow<Image>(Inactive::Include) : nullptr)
            image->SetColor(image->GetColor().WithAlpha(0));
}

// In the metal of the superstar's tier.
void GachaTrayBigContainerScript::PaintShell(SceneObject& object) const
{
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    const Ptr<Texture> texture = sprites && Entry ? sprites->GetBigContainerPrefabTexture(*Entry) : nullptr;
    if (!texture) return;
    for (const Ref<Renderer>& renderer : object.GetComponentsBelow<Renderer>(Inactive::Include))
        renderer->GetMaterial()->SetTexture("_MainTex", texture);
    for (const Ref<RawImage>& part : object.GetComponentsBelow<RawImage>(Inactive::Include)) part->SetTexture(texture);
}

void GachaTrayBigContainerScript::PopulateGachaRevealTile(const Ptr<RewardEntry>& entry, bool showCurrencyAmount)
{
    using CurrencyMode = CurrencyTileScript::TileMode;
    constexpr float kSmall = 0.4f;
    m_tile = ItemManager::Instance()->PopulateItemPanel(&GetObject(), entry,
        {.posterMode = PosterTileMode::DisplayOnly,
            .currencyMode = showCurrencyAmount ? CurrencyMode::WithAmount : CurrencyMode::WithoutAmount,
            .isGachaReveal = true});
    if (!m_tile) return;
    if (shell) m_tile->SetSiblingIndex(shell->GetSiblingIndex()); // which hides it
    EngineExtensions::ChangeLayer(*m_tile, GetObject().GetLayer());
    const InventoryItemType type = entry->GetItemType();
    if (type == InventoryItemType::Token || type == InventoryItemType::Currency)
        m_tile->GetTransform().SetLocalScale({kSmall, kSmall, kSmall});
}

void GachaTrayBigContainerScript::ShowStars()
{
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    const Ptr<WrestlerData> recruit = Entry->GetRecruit();
    const Ptr<Sprite> look = !sprites ? nullptr : recruit ? sprites->GetRarityStarSprite(recruit->Tier()) : sprites->NoTierRarityStarSprite;
    const int count = Entry->ItemRewarded ? Entry->ItemRewarded->Rarity : 0;
    for (int i = 0; i < RarityStars.Count(); ++i) {
        const Ref<SceneObject>& star = RarityStars[size_t(i)];
        Switch(star, i < count);
        for (const Ref<Image>& image : star->GetComponentsBelow<Image>(Inactive::Include)) image->SetSprite(look);
    }
}

// ---- Opening it

Routine GachaTrayBigContainerScript::ShowStarSequence()
{
    Switch(starParent, true);
    const int count = Entry->ItemRewarded ? Entry->ItemRewarded->Rarity : 0;
    for (int i = std::min(RarityStars.Count(), count) - 1; i >= 0; --i) {
        co_await Seconds(StarStampInterval);
        mCurrentRarityIdx = i;
        if (i < starTweens.Count()) {
            const Ref<UITweenController> tween = starTweens[size_t(i)];
            PlayTween(tween);
            co_await Until([tween] { return !tween || !tween->AnyTweenPlaying(); });
        }
        co_await StampStar();
    }
    if (count == 0) co_await ShowShatter(); // without stars it would stay closed
}

float GachaTrayBigContainerScript::BeamAngle(int star, float increment)
{
    const int place = star + 1, width = place / 2;
    return float(place % 2 == 1 ? width : -width) * increment;
}

Routine GachaTrayBigContainerScript::StampStar()
{
    Tween::Shake(&GetTransform(), {12, 12, 0}, 0.1f);
    if (mCurrentRarityIdx == 0) {
        co_await ShowShatter();
        co_return;
    }
    PlaySound(stampSound);
    if (!stampPrefab) co_return;
    const Ref<SceneObject> stamp = Instantiate(stampPrefab, stampSpawnPoint);
    if (const Ref<SceneObject> beam = FindBelow(*stamp, "RarityStarLightBeam"))
        beam->GetTransform().SetLocalEulerAngles({0, 0, BeamAngle(mCurrentRarityIdx, LightBeamAngleIncrement)});
    EngineExtensions::ChangeLayer(*stamp, stampSpawnPoint->GetLayer());
    stamp->GetTransform().SetPosition(RarityStars[size_t(mCurrentRarityIdx)]->GetTransform().GetPosition());
}

Routine GachaTrayBigContainerScript::ShowShatter()
{
    constexpr float kInFront = -10;
    RevealContent(false);
    PlaySound(shatterSound);
    Empty(stampSpawnPoint);
    if (!shatterPrefab) co_return;
    m_shatter = Instantiate(shatterPrefab, GetObject().GetParent());
    PaintShell(*m_shatter);
    m_shatter->GetTransform().SetLocalPosition(m_shatter->GetTransform().GetLocalPosition() + Vector3{0, 0, kInFront});
    const Ref<ClipPlayer> pieces = m_shatter->GetComponentBelow<ClipPlayer>();
    co_await Until([pieces] { return !pieces || !pieces->IsPlaying(); });
    if (m_shatter) DestroySoon(*m_shatter);
    m_shatter = nullptr;
}

void GachaTrayBigContainerScript::RevealContent(bool)
{
    Switch(shell, false);
    Switch(starParent, false);
}

void GachaTrayBigContainerScript::PlayNotNewVFX()
{
    if (notNewPrefab) {
        const Ref<SceneObject> effect = Instantiate(notNewPrefab, GetObject().GetParent());
        effect->GetTransform().SetPosition(GetTransform().GetPosition());
    }
    PlaySound(notNewSound);
}

static Ref<SkinTileScript> SkinOf(const Ref<SceneObject>& tile) { return tile ? tile->GetComponent<SkinTileScript>() : nullptr; }

void GachaTrayBigContainerScript::PlaySkinDuplicateTween()
{
    if (const Ref<SkinTileScript> skin = SkinOf(m_tile)) skin->PlayDuplicateTweens();
}

void GachaTrayBigContainerScript::PlaySkinFlipOverTween()
{
    if (const Ref<SkinTileScript> skin = SkinOf(m_tile)) skin->PlayDuplicateFlipOverTweens();
}
