#include "superstars/shards/ConvertPorterToShardAnim.h"

#include "core/OptionalFields.h"
#include "data/MiscParams.h"
#include "engine/animation/Tween.h"
#include "engine/core/Numbers.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/ui/Text.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/tiles/PosterTileScript.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/ProgressBar.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(ConvertPorterToShardAnim)
{
    FIELDS(shardValue, posterScript, wrestlerTileScript, tween)
    OPTIONAL_FIELDS(material)
}

void ConvertPorterToShardAnim::Init(const Ptr<WrestlerItem>& wrestler, const Ptr<PosterData>& poster, OnEffectEndDl ended)
{
    tween->OnFinished.Add(EventDelegate(std::move(ended)));

    const List<int>& worth = MiscParams::Instance().ShardAmountToRecruitSS;
    const int rung = poster->GetPosterIntRarityAndTier();
    const int shards = rung >= 0 && rung < worth.Count() ? worth[rung] : 0;
    Write(shardValue, Grouped(shards));

    posterScript->Populate(poster, 1, [picture = material](const Ptr<Texture>& texture) {
        if (picture) picture->SetTexture("_MainTex", texture);
    });
    wrestlerTileScript->TileMode = WrestlerTileMode::RosterInventoryGreyedout;
    wrestlerTileScript->Populate(wrestler);
    wrestlerTileScript->SetActiveShardProgress(true);
    wrestlerTileScript->SetWrestlerPortraitSaturation(nullptr);

    const auto now = float(wrestler->GetAmountOfShard());
    const auto count = [bar = wrestlerTileScript->shardProgress, needed = std::max(wrestler->GetAmountOfShardToFuseOrRecruit(), 0)](
                           float value) {
        if (!bar) return;
        bar->SetText(Grouped(ToInt(value)));
        bar->SetFillAmount(needed > 0 ? std::min(value / float(needed), 1.0f) : 1);
    };
    constexpr float kDelay = 5.5f, kSeconds = 0.5f;
    Tween::Number(now - float(shards), now, kSeconds, count).After(kDelay);
}
