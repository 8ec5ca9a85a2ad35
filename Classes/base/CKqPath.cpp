/*
 * Takes file names apart, joins them again and makes folders. The constructor splits a path into
 * drive, folder, name and extension, and DriverDir(), NameExt() and Full() put the parts together
 * with "/". CreateDir() works on the text alone: it makes one folder after the other from the
 * outermost inwards and, unless told to be quiet, prints failures on gout().
 */
#include "base/CKqPath.h"

#include <cerrno>
#include <cstring>
#include <sys/stat.h>
#include <unistd.h>

#include "base/CKqLog.h"

namespace {

struct DirError {
    int code;
    const char* text;
};

constexpr DirError dirErrors[] = {
    {ENOENT,
     "CKqCreateDir:A directory  component in pathname does not exist or is a dangling symbolic link\n"},
    {ENOMEM, "CKqCreateDir: Insufficient kernel memory was available.\n"},
    {EACCES,
     "CKqCreateDir:The parent directory does not allow write  permission to the process, or one of the "
     "directories in pathname did not allow  search  (execute)  permission.\n"},
    {EFAULT, "CKqCreateDir:pathname  points  outside  your accessible address space\n"},
    {EEXIST, "CKqCreateDir: pathname already  exists  (not  necessarily  as  a directory)\n"},
    {ENOTDIR, "CKqCreateDir:A component used as a  directory  in  pathname  is not, in fact, a directory.\n"},
    {ENOSPC,
     "CKqCreateDir : The device containing pathname has no room for the new directory. The new directory "
     "cannot be  created  because  the user's disk quota is exhausted.\n"},
    {EROFS, "CKqCreateDir: pathname  refers to a file on a read-only file system.\n"},
    {ENAMETOOLONG, "CKqCreateDir:pathname was too long.\n"},
    {ELOOP, "CKqCreateDir:Too many symbolic links were met in resolving pathname.\n"},
};

const char* describe(int code) {
    for (auto& error : dirErrors)
        if (error.code == code) return error.text;
    return "CKqCreateDir: undefined dir\n";
}

bool isSeparator(char c) { return c == '/' || c == '\\'; }

// Where the first folder's name may end at the earliest: behind a leading "/", "./" or "../".
int firstLevel(const char* path) {
    // "/a" gives 1 and "../a" gives 3. Starting the search for "/" there keeps CreateDir() from
    // asking for an empty name or for "..".
    if (isSeparator(path[0])) return 1;
    if (path[0] != '.') return 0;
    int dots = path[1] == '.' ? 2 : 1;
    return dots + isSeparator(path[dots]);
}

} // namespace

CKqPath::CKqPath(const CKqString& path) {
    // In "C:dir/sub/file.tar.gz" the colon is at 1 and rest begins behind it. Without a colon Find
    // gives -1, so rest starts at 0 and is the whole path.
    int colon = path.Find(':');
    m_sDrive = path.SubString(0, colon);
    CKqString rest = path.SubString(colon + 1, path.GetLength() - colon - 1);
    // The last backslash ends the folder. A "/" counts only when the path has no backslash at all.
    int cut = rest.Find('\\', rest.GetLength() - 1, 1);
    if (cut < 0 && path.Find('\\') < 0) cut = rest.Find('/', rest.GetLength() - 1, 1);
    m_sDir = rest.SubString(0, cut);
    m_sName = rest.SubString(cut + 1, rest.GetLength() - cut - 1);
    int dot = m_sName.Find('.', m_sName.GetLength() - 1, 1);
    if (dot < 0) return;
    m_sExt = m_sName.SubString(dot + 1, m_sName.GetLength() - dot - 1);
    m_sName = m_sName.SubString(0, dot);
}

CKqString CKqPath::NameExt() const { return m_sExt.GetLength() ? m_sName + '.' + m_sExt : m_sName; }

CKqString CKqPath::Full() const {
    // A drive without a folder gets no separator, since "C:file" isn't the same place as
    // "C:/file".
    const bool onlyDrive = m_sDrive.GetLength() && !m_sDir.GetLength();
    return (onlyDrive ? m_sDrive + ':' : DriverDir()) + NameExt();
}

CKqString CKqPath::DriverDir() const {
    CKqString text;
    if (m_sDrive.GetLength()) text = m_sDrive + ':';
    if (m_sDir.GetLength()) text += m_sDir;
    return text.GetLength() ? text + m_cSeperator : text;
}

CKqString CKqPath::GetCurrentDirectory() {
    char text[256];
    return getcwd(text, sizeof text);
}

int CKqPath::SetCurrentDirectory(const CKqString& path) { return !chdir(path.GetBuffer()); }

int CKqPath::CreateDir(const char* path, int quiet) {
    if (!path) return 0;
    for (const char* level = path + firstLevel(path); level;) {
        level = strchr(level, '/');
        // For "a/b" the folders are "a" and then "a/b". When no further "/" is found, level is
        // null and this round is the last.
        std::string folder = level ? std::string(path, level++) : path;
        if (!mkdir(folder.c_str(), 0770) || quiet) continue;
        // Saved at once, since printing may change errno. A folder that exists is reported as well
        // but doesn't stop the walk.
        int error = errno;
        gout() << describe(error);
        if (error != EEXIST) return 0;
    }
    return 1;
}
