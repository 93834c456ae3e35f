#include "events/mail/MailBaseTileScript.h"

#include "core/OptionalFields.h"
#include "engine/assets/Resources.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "events/mail/MailData.h"
#include "events/mail/MailTexts.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

DESCRIBE(MailBaseTileScript_R54) { OPTIONAL_FIELDS(UnreadStackObject, CheckMark) }
DESCRIBE(MailBaseTileScript)
{
    FIELDS(TitleText, DescText)
    OPTIONAL_FIELDS(SenderName, picture, titleWhenNew, titleWhenRead)
}

void MailBaseTileScript_R54::SetCheckMark(bool shown) { Switch(CheckMark, shown); }

void MailBaseTileScript::Populate(const Ptr<::MailData>& mail)
{
    mMailData = mail;
    const MailTexts::Words words = MailTexts::OfTile(*mail);
    Write(TitleText, words.title);
    Write(DescText, words.body);
    Write(SenderName, MailTexts::SenderOf(*mail));
    if (picture) picture->SetSprite(Resources::Load<Sprite>(MailTexts::PictureOf(*mail)));
    UpdateStack();
}

void MailBaseTileScript::UpdateStack()
{
    const bool isNew = mMailData && !mMailData->IsRead;
    Switch(UnreadStackObject, isNew);
    TitleText->SetColor(isNew ? titleWhenNew : titleWhenRead);
}
