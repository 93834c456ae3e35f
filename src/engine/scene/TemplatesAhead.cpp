#include "engine/scene/TemplatesAhead.h"

#include "engine/assets/Content.h"
#include "engine/core/Worker.h"
#include "engine/scene/Template.h"

struct TemplatesAhead::Files {
    struct Part {
        std::string path;
        int size; // in values
    };
    std::vector<Part> parts; // whatever stands in another one comes before it
    Content::Files read;

    int ReadNamed(const Value& from)
    {
        int size = 1;
        if (from.IsText()) ReadTemplateOf(from.Text());
        if (from.IsList())
            for (const Value& value : from.List()) size += ReadNamed(value);
        if (!from.IsMap()) return size;
        for (const auto& [key, value] : from.Map()) {
            size += ReadNamed(value);
            if (value.IsText() && key == "template") Read(value.Text(), !from.Contains("class")); // with a class it becomes another one
            if (value.IsText() && key.ends_with("ontroller")) size += Read(value.Text(), false);  // an animator's, or one kept for it
        }
        return size;
    }
    // "template:Prefabs/Row:Text" is a part of one.
    void ReadTemplateOf(std::string_view text)
    {
        constexpr std::string_view kTemplate = "template:";
        if (!text.starts_with(kTemplate)) return;
        text.remove_prefix(kTemplate.size());
        Read(std::string(text.substr(0, text.find(':'))), true);
    }
    // How large it is, if this is the first time.
    int Read(const std::string& path, bool isTemplate)
    {
        if (!read.try_emplace(path).second) return 0;
        Value file;
        if (!Content::ReadValues(path, file)) return 0;
        const int size = ReadNamed(file);
        read[path] = std::move(file);
        if (isTemplate) parts.push_back({path, size});
        return size;
    }
};

TemplatesAhead::TemplatesAhead(const Value& from)
    : m_read(RunOnPool([from] {
          auto files = std::make_shared<Files>();
          files->ReadNamed(from);
          return files;
      }))
{
}

// To let go of so many values takes a while, too.
TemplatesAhead::~TemplatesAhead()
{
    if (m_read.IsResolved()) RunOnPool([files = m_read.Get()] { files->read.clear(); });
}

float TemplatesAhead::GetProgress() const { return m_read.IsResolved() ? float(m_made + 1) / float(m_read.Get()->parts.size() + 1) : 0; }

bool TemplatesAhead::MakeNext()
{
    constexpr int kForFrame = 1000; // values; about 1 ms
    if (m_read.IsPending()) return true;
    if (m_read.IsRejected()) return false;
    Files& files = *m_read.Get();
    const Content::Ahead ahead(files.read);
    for (int size = 0; m_made < files.parts.size(); m_made++) {
        const Files::Part& part = files.parts[m_made];
        if (Template::IsLoaded(part.path)) continue;
        if (size > 0 && size + part.size > kForFrame) return true;
        Template::Load(part.path);
        size += part.size;
    }
    return false;
}
