#pragma once

#include "base/CKqString.h"

// The parts of a file name: "C:dir/sub/file.tar.gz" is C, dir/sub, file.tar and gz.
class CKqPath {
public:
    static constexpr char m_cSeperator = '/';

    CKqPath() = default;
    CKqPath(const CKqString& path);

    bool operator==(const CKqPath&) const = default;
    CKqString NameExt() const;
    CKqString Full() const;
    CKqString DriverDir() const;

    static CKqString GetCurrentDirectory();
    static int SetCurrentDirectory(const CKqString& path);
    static CKqPath CurrentDirectoryPath() { return GetCurrentDirectory() + m_cSeperator; }
    // Makes every missing folder along the path; quiet goes on silently where one can't be made.
    static int CreateDir(const char* path, int quiet);
    // Makes the folders that CKqFileFinder finds below from below to: none.
    static int DuplicateDirStructure(const CKqString& from, const CKqString& to, int quiet) { return 1; }

    CKqString m_sDrive, m_sDir, m_sName, m_sExt;
};

// The files and folders found under a folder: none, since the game's platforms don't search folders.
class CKqFileFinder {
public:
    void Clear() {}
    int Find(const CKqString& pattern, int clear, int) { return 1; }
    int RecursiveFind(const CKqString& root) { return 0; }
    int RecursiveFind(const CKqString& root, const CKqString& pattern, int, int) { return 1; }
    const CKqString* GetFirstFile() { return nullptr; }
    const CKqString* GetNextFile() { return nullptr; }
    const CKqString* GetFirstDir() { return nullptr; }
    const CKqString* GetNextDir() { return nullptr; }
    int HaveFile(const CKqString& path, int caseSensitive) const { return 0; }
    int HaveDir(const CKqString& path, int caseSensitive) const { return 0; }
};
