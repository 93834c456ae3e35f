#include "campaign/map/MapNodeTile.h"

#include "app/assets/ZQXResourceManager.h"
#include "campaign/ChapterData.h"
#include "campaign/map/MapCylinderNodeScript.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/QuestData.h"
#include "engine/render/Screen.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"

DESCRIBE(MapNodeTile) { FIELDS(PortraitOffset, BossOffset) }

void MapNodeTile::Follow(const Ref<MapCylinderNodeScript>& node)
{
    constexpr float kFarAway = 5000;
    mMapNodeToAlign = node;
    ShouldFollow = true;
    GetTransform().SetPosition({kFarAway, kFarAway, kFarAway});
}

void MapNodeTile::OnAfterAnimation()
{
    if (!mMapNodeToAlign || !ShouldFollow) return;
    const Vector2 offset = mMapNodeToAlign->IsBoss() ? BossOffset : PortraitOffset;
    const Vector2 place = mMapNodeToAlign->GetProjectedUIPos() + offset * (Screen::Size().y / 10);
    GetTransform().SetPosition(place); // each time: the canvas may have been laid out anew
}

Ptr<QuestData> MapNodeTile::Quest() const
{
    return mMapNodeToAlign && mMapNodeToAlign->MapNodeData ? mMapNodeToAlign->MapNodeData->Quest : nullptr;
}

bool MapNodeTile::IsTicketed() const
{
    const Ptr<QuestData> quest = Quest();
    return quest && quest->Chapter() && quest->Chapter()->IsTicketedEventR46();
}

void MapNodeTile::LoadBossTag(const std::string& path, const Ref<Image>& image)
{
    if (image && !path.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, image);
}
