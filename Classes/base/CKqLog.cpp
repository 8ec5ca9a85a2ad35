/*
 * Writes text to the standard output and to log files. A number or character sent with << is
 * formatted into a small buffer and passed on through the virtual << for text, so a log catches it
 * as well. In a log that operator echoes the text and hands it to write(), which opens the next
 * file when the current one is full. The log's DisplayMsg() overloads meet in display(), which
 * formats once, tells the callback, writes the main log and then the side file of the kind.
 */
#include "base/CKqLog.h"

#include "engine/core/files.h"

#include <algorithm>
#include <cstdarg>

namespace {

std::string formatted(const char* fmt, va_list args) {
    constexpr int longest = 32767;
    std::string text(longest + 1, '\0');
    // vsnprintf returns the length the whole text would have, or a negative number on failure. The
    // clamp turns 40000 into 32767, which is what the buffer holds, and -1 into 0, which gives an
    // empty text.
    int length = vsnprintf(text.data(), text.size(), fmt, args);
    text.resize(std::clamp(length, 0, longest));
    return text;
}

} // namespace

// Never destroyed: other globals may still have something to say.
CKqOut& gout() {
    static CKqOut& out = *new CKqOut;
    return out;
}

static CKqLog& besideTheSettings(const char* name) {
    const CKqString folder = eng::files::writable().c_str();
    CKqLog& log = *new CKqLog(folder + name);
    // The constructor opens only the main file. Side files are opened with their first message, so
    // setting the prefix here is early enough to put them in the same folder.
    log.m_sPrefix = folder;
    return log;
}

CKqLog& debug_out() {
    static CKqLog& log = besideTheSettings("debug_out");
    return log;
}

CKqLog& spare_out() {
    static CKqLog& log = besideTheSettings("spare_out");
    return log;
}

CKqOut& CKqOut::operator<<(const char* text) {
    fputs(text, stdout);
    Flush();
    return *this;
}

CKqOut& CKqOut::operator<<(char value) { return show(std::string(1, value)); }
CKqOut& CKqOut::operator<<(int value) { return show(std::to_string(value)); }
CKqOut& CKqOut::operator<<(unsigned int value) { return show(std::to_string(value)); }
CKqOut& CKqOut::operator<<(long value) { return show(std::to_string(value)); }
CKqOut& CKqOut::operator<<(unsigned long value) { return show(std::to_string(value)); }
CKqOut& CKqOut::operator<<(double value) { return show(std::to_string(value)); }
void CKqOut::Print() { CKqOut::operator<<(m_Buffer); }
void CKqOut::Flush() { fflush(stdout); }

// Keeps at most 255 characters. The << is virtual, so on a log the value reaches the main file
// too, whereas Print() names the CKqOut version and repeats the buffer on the standard output
// alone.
CKqOut& CKqOut::show(const std::string& text) {
    snprintf(m_Buffer, sizeof m_Buffer, "%s", text.c_str());
    return *this << m_Buffer;
}

CKqOut& flush(CKqOut& out) { return out.Flush(), out; }

void CKqOut::DisplayMsg(int, const char* title, const char* fmt, ...) {
    if (!title || !fmt)
        return DisplayMsg(1, "CKqOut::DisplayMsg() error !",
                          "argument 'title' or 'describe' can't be NULL !!");
    va_list args;
    va_start(args, fmt);
    vsnprintf(m_Buffer, sizeof m_Buffer, fmt, args);
    va_end(args);
    constexpr size_t longestForHook = 399;
    // A copy, so that a hook which prints through this object can't change the message by
    // refilling m_Buffer.
    const std::string message = m_Buffer;
    if (m_pfnHook) m_pfnHook((title + (": " + message)).substr(0, longestForHook).c_str());
    *this << (title + (" " + message + "\n")).c_str();
}

// Wraps a stream of its own, since a CKqFile that can't be opened would report that to this log.
CKqLog::File::File(const CKqString& name, int append)
    : name(name), stream(fopen(name.GetBuffer(), append ? "a+" : "w+"),
                         append ? CKqFile::MODE_APPEND : CKqFile::MODE_WRITE, 1) {}

void CKqLog::_OpenLogEx(const CKqString* name, int append) {
    if (!name) m_iLogCount = 0;
    m_pLogFile = std::make_unique<File>(name ? *name : m_sFileName, append);
}

void CKqLog::deleteFromDisk(const FilePtr& file) {
    if (file) CKqFileEx::DeleteFile(file->name.GetBuffer());
}

void CKqLog::ChangeFileNameEx(const CKqString& name, int append, int deleteOld) {
    // The old file must go first: if both names are the same, deleting later would remove the new
    // file.
    if (deleteOld) deleteFromDisk(m_pLogFile);
    m_sFileName = name;
    _OpenLogEx(nullptr, append);
}

void CKqLog::ChangeErrFileName(const CKqString& name, int deleteOld) {
    if (deleteOld) deleteFromDisk(m_pErrFile);
    _OpenErrLogEx(name);
}

void CKqLog::ChangeWrnFileName(const CKqString& name, int deleteOld) {
    if (deleteOld) deleteFromDisk(m_pWrnFile);
    _OpenWrnLogEx(name);
}

void CKqLog::ChangeShutDownFileName(const CKqString& name, int deleteOld) {
    if (deleteOld) deleteFromDisk(m_pShutdownFile);
    _OpenShutdownLogEx(name);
}

// When there is no file yet or it is full, the next of its ring takes its place.
void CKqLog::write(FilePtr& file, const CKqString& stem, int& count, const char* ending, const char* text) {
    // The size is checked before writing, so a file may pass the limit by one text. With
    // m_iMaxCount 99 the numbers run from 0 to 99 and start over, and a reused file is emptied on
    // opening. A limit of 0 or less lets the file grow on.
    if (!file || (m_iMaxFileSize > 0 && file->stream.FileSize() > m_iMaxFileSize)) {
        file = std::make_unique<File>(stem + CKqString(count) + ending, 0);
        count = count < m_iMaxCount ? count + 1 : 0;
    }
    file->stream << text;
    file->stream.Flush();
}

void CKqLog::writeAside(int kind, const char* line) {
    if (kind == Errors && m_bErrFile) write(m_pErrFile, m_sPrefix + m_sErrTag, m_iErrCount, ".log", line);
    if (kind == Warnings && m_bWrnFile) write(m_pWrnFile, m_sPrefix + m_sWrnTag, m_iWrnCount, ".log", line);
    if (kind == Shutdown && m_bShutdownFile)
        write(m_pShutdownFile, m_sPrefix + m_sShutdownTag, m_iShutdownCount, ".log", line);
}

int CKqLog::_Flush() {
    if (m_Timer.Seconds() <= float(m_iFlushInterval)) return 0;
    m_pLogFile->stream.Flush();
    m_Timer.Reset(0);
    return 0;
}

CKqLog& CKqLog::operator<<(const char* text) {
    // The explicit CKqOut:: is needed, since a plain << would call this operator again without
    // end.
    if (m_bEcho && m_iEchoLevel >= m_iEchoThreshold) CKqOut::operator<<(text);
    if (m_bLogFile) write(m_pLogFile, m_sFileName, m_iLogCount, "", text);
    return *this;
}

void CKqLog::display(int level, int kind, const char* title, int newline, const char* fmt, va_list args) {
    if (!title || !fmt)
        return DisplayMsg(1, "CKqLog::DisplayMsg() error !",
                          "argument 'title' or 'describe' can't be NULL !!");
    std::string message = formatted(fmt, args);
    std::string line = title + (" " + message);
    if (m_pfnShowUpMsg) m_pfnShowUpMsg(level, title, message.c_str());
    *this << (line + (newline || kind ? "\n" : "")).c_str();
    // Without a kind there is no side file. With one, the main log got its line break even if
    // newline is 0, while the side file follows newline.
    if (!kind) return;
    CKqString time;
    CKqTime::GetTimeOfDayStr(time, 0);
    writeAside(kind, (std::string(time) + " : " + line + (newline ? "\n" : "")).c_str());
}

void CKqLog::DisplayMsg(int level, const char* title, const char* fmt, ...) {
    va_list args;
    va_start(args, fmt);
    display(level, 0, title, 1, fmt, args);
    va_end(args);
}

void CKqLog::DisplayMsg(int level, const char* title, int newline, const char* fmt, ...) {
    va_list args;
    va_start(args, fmt);
    display(level, 0, title, newline, fmt, args);
    va_end(args);
}

void CKqLog::DisplayMsg(int level, int kind, const char* title, const char* fmt, ...) {
    va_list args;
    va_start(args, fmt);
    display(level, kind, title, 1, fmt, args);
    va_end(args);
}

void CKqLog::DisplayMsg(int level, int kind, const char* title, int newline, const char* fmt, ...) {
    va_list args;
    va_start(args, fmt);
    display(level, kind, title, newline, fmt, args);
    va_end(args);
}
