/*
 * Fills the rows of the gacha's carousels, either from the packed table or from a text record.
 * Both ways share ReadTime but don't cover the same fields, so a new column has to be added to
 * each.
 */
#include "superstars/rows/SSPreviewData.h"
#include "data/ProtoTable.h"
#include "data/tables/SSPreviewProtobuf.pb.h"

PROTO_TABLE(44, SSPreviewDataManager, "db_SSPreview.data", SSPreviewProto)

static void ReadTime(std::string_view text, DateTime& time)
{
    // Month first and a twelve-hour clock: "05:30:00 PM" becomes 17:30 UTC. Empty text leaves the
    // time as it was.
    if (!text.empty()) time = DateTime::ParseExact(text, "MM/dd/yyyy hh:mm:ss tt").As(Zone::Utc);
}

void SSPreviewData::Populate(const SSPreviewDataRaw& raw)
{
    // SetPriority, SalesText2 and SalesText3 aren't set here and keep their defaults.
    ID = raw.id();
    SetID = raw.setid();
    ReadTime(raw.starttime(), StartTime);
    ReadTime(raw.endtime(), EndTime);
    MinLeague = raw.minleague();
    MaxLeague = raw.maxleague();
    WrestlerGroupID = raw.wrestlergroupid();
    Stars = raw.stars();
    Tier = raw.tier();
    IsItem2D = raw.isitem2d();
    ItemTexture = raw.itemtexture();
    ItemName = raw.itemname();
    ItemDescription = raw.itemdescription();
    SalesText1 = raw.salestext1();
    ButtonText = raw.buttontext();
    DeeplinkUri = raw.deeplink();
}

COLUMNS(SSPreviewData)
{
    // The leagues aren't read from a record. A missing SetID becomes "DefaultSet" and a missing
    // tier 3.
    COLUMN("ID", ID)
    COLUMN("SetID", SetID, "DefaultSet")
    COLUMN("SetPriority", SetPriority)
    ReadTime(record.Text("StartTime"), StartTime);
    ReadTime(record.Text("EndTime"), EndTime);
    COLUMN("WrestlerGroupID", WrestlerGroupID)
    COLUMN("Stars", Stars)
    COLUMN("Tier", Tier, 3)
    COLUMN("IsItem2D", IsItem2D)
    COLUMN("ItemTexture", ItemTexture)
    COLUMN("ItemName", ItemName)
    COLUMN("ItemDescription", ItemDescription)
    COLUMN("SalesText1", SalesText1)
    COLUMN("SalesText2", SalesText2)
    COLUMN("SalesText3", SalesText3)
    COLUMN("ButtonText", ButtonText)
    COLUMN("DeepLink", DeeplinkUri)
}
