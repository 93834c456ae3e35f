#include "battle/hud/BossBattlePlace.h"

#include "battle/session/BattleConnectionManager_R50.h"
#include "engine/ui/RectTransform.h"

DESCRIBE(BossBattlePlace) { FIELDS(position) }

void BossBattlePlace::OnEnabled()
{
    const Ref<RectTransform> rect = GetComponent<RectTransform>();
    if (!rect || !BattleConnectionManager_R50::IsBossBattleMode()) return;
    rect->SetAnchors({}, {});
    rect->SetPivot({});
    rect->SetAnchoredPosition(position);
}
