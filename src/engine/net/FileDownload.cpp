#include "engine/net/FileDownload.h"

#include "engine/core/Hash.h"
#include "engine/core/Worker.h"
#include "engine/net/HttpThread.h"
#include "engine/system/Files.h"

#include <cerrno>
#include <cstdio>
#include <cstring>

static const int kRangeNotSatisfiable = 416;

FileDownload::FileDownload(std::string_view url, std::string file, std::string_view version)
    : WebRequest("GET", url), m_file(std::move(file)), m_part(m_file + "." + Hex(Md5(version)).substr(0, 16) + ".part")
{
    SaveTo(m_part);
    Exchange().keepsPart = true;
}

void FileDownload::SetSize(uint64_t bytes)
{
    m_size = bytes;
    SetLimit(bytes);
}

uint64_t FileDownload::BytesOnDisk() const { return Exchange().offset + (IsHttpError() ? 0 : BytesReceived()); }
bool FileDownload::IsDiskFull() const { return FileErrorCode() == ENOSPC || FileErrorCode() == EDQUOT; }
int FileDownload::FileErrorCode() const { return IsDone() ? Exchange().fileError.load() : 0; }

void FileDownload::PrepareFolder() const
{
    const size_t slash = m_file.rfind('/');
    const std::string folder = m_file.substr(0, slash);
    try {
        Files::MakeFolder(folder);
        for (const std::string& part : Files::Find(folder, m_file.substr(slash + 1) + ".*.part"))
            if (part != m_part && part.size() == m_part.size()) Files::Delete(part);
    } catch (const FileError&) {
        // The first write meets the same trouble, and reports it.
    }
}

void FileDownload::Discard() const { std::remove(m_part.c_str()); }

bool FileDownload::Begin()
{
    for (const Ptr<WebRequest>& request : Running()) {
        const Ptr<FileDownload> other = As<FileDownload>(request);
        if (other && other.get() != this && other->m_file == m_file) other->Abort();
    }
    PrepareFolder();

    uint64_t have = Files::Exists(m_part) ? uint64_t(Files::Length(m_part)) : 0;
    if (m_size && have > *m_size) have = 0;
    Exchange().offset = have;
    if (have == 0) return true;
    if (have == m_size) return false;
    SetRange(have, m_size ? std::optional(*m_size - 1) : std::nullopt);
    return true;
}

void FileDownload::OnArrived()
{
    if (Status() == kRangeNotSatisfiable) Discard(); // longer than the server's file, so no part of it
    if (IsAborted() || IsHttpError() || !Exchange().error.empty()) return End();

    const auto isWhole = [part = m_part, size = m_size, check = m_check] {
        return Files::Exists(part) && (!size || uint64_t(Files::Length(part)) == *size) && (!check || check(part));
    };
    const Ptr<FileDownload> self = Self(this);
    RunOnPool(isWhole).Then([self](const bool& passed) { self->m_passed = passed; }).Finally([self] { self->End(); });
}

std::string FileDownload::Complete()
{
    if (!m_passed) {
        Discard();
        return "what arrived is damaged";
    }
    if (std::rename(m_part.c_str(), m_file.c_str()) == 0) return "";
    Exchange().fileError = errno;
    return std::string("the file cannot be put in its place: ") + std::strerror(Exchange().fileError);
}
