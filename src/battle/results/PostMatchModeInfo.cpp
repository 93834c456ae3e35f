#include "battle/results/PostMatchModeInfo.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "core/commands/Steps.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "ui/TemplateParts.h"

DESCRIBE(PostMatchModeInfo)
{
    FIELDS(showTween, matchTitle, matchSubtitle)
    OPTIONAL_FIELDS(EventLogoODL, SkylineODL, SkylineGenericODL)
}

static void Load(const std::string& path, const Ref<Image>& image)
{
    Switch(image, !path.empty());
    if (image && !path.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, image);
}

Ptr<PostMatchRevealCommand> PostMatchModeInfo::Create(PostMatchController_r16& panel)
{
    const bool isBoss = BattleConnectionManager_R50::IsBossBattleMode();
    Write(matchTitle, panel.title);
    Write(matchSubtitle, isBoss ? "" : ZQXLocalization::Get(panel.subtitle));
    Load(panel.skylinePath, SkylineODL);
    Load(panel.skylinePathGeneric, SkylineGenericODL);
    // A chapter without a logo of its own is told by its town.
    const bool isTownEnough = panel.logoPath.ends_with("_Generic") && panel.skylinePath != panel.skylinePathGeneric;
    Load(isBoss || isTownEnough ? "" : panel.logoPath, EventLogoODL);
    const auto reveal = New<PostMatchRevealCommand>();
    reveal->Add(Commands::Steps::Play(showTween, 1));
    return reveal;
}
