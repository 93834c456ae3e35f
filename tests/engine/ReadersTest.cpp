/*
 * Feeds the readers for zip, gzip, CSV, XML and FlexBuffers with good and damaged bytes. The
 * packed formats are built in the test itself and read back. Zip answers a failure with an empty
 * result, while the others throw FormatError, or OverflowError when unpacked data passes its
 * limit.
 */
#include "engine/core/Errors.h"
#include "engine/core/Json.h"
#include "engine/core/readers/Csv.h"
#include "engine/core/readers/FlexBuffers.h"
#include "engine/core/readers/Gzip.h"
#include "engine/core/readers/Xml.h"
#include "engine/core/readers/Zip.h"

#include <gtest/gtest.h>

TEST(Zip, ReadsEntriesByName)
{
    const std::string large(100000, 'x');
    for (const std::string password : {"", "secret"}) {
        const std::string packed = MakeZip({{"blueprints/a.csv", "id\n1"}, {"large", large}, {"empty", ""}}, password);
        const Ptr<ZipArchive> zip = ZipArchive::FromBytes(packed, password);
        EXPECT_EQ(zip->Names(), (List<std::string>{"blueprints/a.csv", "large", "empty"}));
        EXPECT_EQ(zip->Read("blueprints/a.csv"), "id\n1");
        EXPECT_EQ(zip->Read("large"), large);
        EXPECT_EQ(zip->Read("empty"), "");
        EXPECT_FALSE(zip->Read("large", 99999));
        EXPECT_FALSE(zip->Read("Blueprints/a.csv"));
        if (!password.empty()) EXPECT_FALSE(ZipArchive::FromBytes(packed)->Read("large"));

        std::string damaged = packed;
        // The name first stands in front of the entry's data and the directory comes last, so this
        // spoils the entry and not the directory: the archive opens, and only Read fails.
        damaged[damaged.find("large") + 20] ^= 0x55;
        EXPECT_FALSE(ZipArchive::FromBytes(damaged, password)->Read("large"));
        EXPECT_FALSE(ZipArchive::FromBytes(packed.substr(0, packed.size() / 2)));
    }
    EXPECT_FALSE(ZipArchive::Open("/no/such/file"));
}

TEST(Gzip, PacksAndUnpacks)
{
    std::string bytes;
    for (int i = 0; i < 50000; ++i) bytes += std::to_string(i * 7919);
    for (const std::string& text : {std::string(), std::string("a"), bytes}) {
        EXPECT_EQ(UnpackGzip(PackGzip(text)), text);
        EXPECT_EQ(UnpackZlib(PackZlib(text)), text);
        EXPECT_THROW(UnpackZlib(PackGzip(text)), FormatError);
        // Gzip needs 10 bytes of head and 8 of tail, so 15 bytes cut even the empty text short.
        EXPECT_THROW(UnpackGzip(PackGzip(text).substr(0, 15)), FormatError);
    }
    EXPECT_EQ(UnpackGzip(PackGzip("one ") + PackGzip("two")), "one two");
    EXPECT_THROW(UnpackZlib(PackZlib(std::string(1 << 20, 'x')), 1000), OverflowError);
    EXPECT_THROW(UnpackGzip(""), FormatError);
}

TEST(Csv, ReadsTables)
{
    // Comment lines, empty lines and the byte order mark are skipped, and spaces around fields go,
    // but those within quotes stay. A field beyond the columns is dropped, as "more" is here.
    CsvReader table("\xEF\xBB\xBF# made by hand\n\n id , \"na\"\"me\",text\r\n1, a b ,\"x, \n y \" \n#2,b,c\n3,,\"\",more\n");
    EXPECT_EQ(table.Columns(), (List<std::string>{"id", "na\"me", "text"}));
    List<std::string> fields;
    ASSERT_TRUE(table.Next(fields));
    EXPECT_EQ(fields, (List<std::string>{"1", "a b", "x, \n y "}));
    ASSERT_TRUE(table.Next(fields));
    EXPECT_EQ(fields, (List<std::string>{"3", "", ""}));
    EXPECT_FALSE(table.Next(fields));

    // A field too few, a quote never closed, and text after a closing quote; the header is fine,
    // so the error comes from Next.
    for (const char* bad : {"a,b\n1", "a,b\n\"1,2", "a,b\n\"1\"2,3"}) {
        CsvReader broken(bad);
        EXPECT_THROW(broken.Next(fields), FormatError) << bad;
    }
    EXPECT_TRUE(CsvReader("").Columns().empty());
}

TEST(Xml, ReadsElements)
{
    const XmlElement sheet = ParseXml(
        R"(<?xml version="1.0"?><!-- --><entries lang="EN"><entry name="HELLO">Hi &amp; <![CDATA[<b>you</b>]]></entry><entry name="A&#233;"/></entries>)");
    EXPECT_EQ(sheet.name, "entries");
    EXPECT_EQ(sheet.Attribute("lang"), "EN");
    EXPECT_EQ(sheet.Attribute("none"), "");
    ASSERT_EQ(sheet.children.size(), 2);
    EXPECT_EQ(sheet.Child("entry")->text, "Hi & <b>you</b>");
    EXPECT_EQ(sheet.children[1].attributes[0].second, "Aé");

    // The outside entity is neither loaded nor replaced: its reference stays as text.
    const XmlElement outside = ParseXml(R"(<!DOCTYPE a [<!ENTITY x SYSTEM "file:///etc/hostname">]><a>&x;</a>)");
    EXPECT_EQ(outside.text, "&x;");
    // Nesting this deep must end in FormatError instead of using up the stack.
    std::string deep;
    for (int i = 0; i < 100000; ++i) deep += "<a>";
    for (int i = 0; i < 100000; ++i) deep += "</a>";
    for (const std::string& bad : {std::string(), std::string("<a>"), std::string("<a></b>"), std::string("text"), deep})
        EXPECT_THROW(ParseXml(bad), FormatError);
}

TEST(FlexBuffers, ReadWhatTheServerSends)
{
    const Value reply = Json::Parse(R"({"data":[[7,0,{"a":1.5,"b":null,"c":true}],"é"],"success":true,"t":-9000000000})");
    const std::string bytes = WriteFlexBuffers(reply);
    EXPECT_EQ(ReadFlexBuffers(bytes), reply);
    EXPECT_EQ(ReadFlexBuffers(bytes)["t"].GetKind(), Value::Kind::Int64);
    EXPECT_THROW(ReadFlexBuffers(""), FormatError);
    EXPECT_THROW(ReadFlexBuffers(bytes, 3), FormatError);
    // FlexBuffers keep their root at the end, so each shorter piece starts from another byte. It
    // may be read or refused, but no exception other than FormatError may leave the reader.
    for (size_t size = 0; size < bytes.size(); ++size) {
        try {
            ReadFlexBuffers(std::string(bytes, size)); // a copy, so that the sanitizer sees every step outside
        } catch (const FormatError&) {
        }
    }
}
