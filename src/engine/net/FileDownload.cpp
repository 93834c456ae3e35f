#include "engine/net/FileDownload.h"

#include "engine/core/Hash.h"
#include "engine/core/Worker.h"
#include "engine/net/HttpStatus.h"
#include "engine/net/HttpThread.h"
#include "engine/system/Files.h"

#include <cerrno>
#include <cstdio>
#include <cstring>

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

uint64_t FileDownload::BytesOnDisk() const { return Exchange().offset + (IsHttpError() || Exchange().fileError ? 0 : BytesReceived()); }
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

Ptr<FileDownload> FileDownload::FindRunning(const std::string& file, const FileDownload* other)
{
    for (const Ptr<WebRequest>& request : Running()) {
        const Ptr<FileDownload> download = As<FileDownload>(request);
        if (download && download.get() != other && download->m_file == file && !download->IsAborted()) return download;
    }
    return nullptr;
}

bool FileDownload::IsRunning(const std::string& file) { return bool(FindRunning(file)); }

bool FileDownload::Begin()
{
    if (const Ptr<FileDownload> earlier = FindRunning(m_file, this)) earlier->Abort();
    m_checksExisting = m_keepsExisting && Files::Exists(m_file);
    return !m_checksExisting && PrepareTransfer();
}

bool FileDownload::PrepareTransfer()
{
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
    // What waited here is longer than the server's file, so it is no part of it.
    if (HttpStatus(Status()) == HttpStatus::RequestedRangeNotSatisfiable) Discard();
    if (IsAborted() || IsHttpError() || !Exchange().error.empty()) return End();

    const auto isWhole = [file = m_checksExisting ? m_file : m_part, size = m_size, check = m_check] {
        return Files::Exists(file) && (!size || uint64_t(Files::Length(file)) == *size) && (!check || check(file));
    };
    const Ptr<FileDownload> self = Self(this);
    RunOnPool(isWhole).Then([self](const bool& passed) { self->m_passed = passed; }).Finally([self] { self->OnChecked(); });
}

void FileDownload::OnChecked()
{
    if (m_passed || !m_checksExisting || IsAborted()) return End();
    m_checksExisting = false;
    std::remove(m_file.c_str());
    if (PrepareTransfer()) Transfer();
    else OnArrived();
}

std::string FileDownload::Complete()
{
    if (!m_passed) {
        Discard();
        return "what arrived is damaged";
    }
    if (m_checksExisting || std::rename(m_part.c_str(), m_file.c_str()) == 0) return "";
    Exchange().fileError = errno;
    return std::string("the file cannot be put in its place: ") + std::strerror(Exchange().fileError);
}
