#pragma once

#include <deque>
#include <map>

#include "base/CKqString.h"

class CKqTableListData;

// Labels, each with a list of texts, in a text file (".cfg") or a scrambled one (".bcf"). Scrambling only
// hides the texts from a glance: never keep a secret in either.
//     colour = "red","dark blue";
class CKqConfiguration {
public:
    using Params = std::deque<CKqString>;

    explicit CKqConfiguration(int upperLabel) : m_bUpperLabel(upperLabel) {}
    CKqConfiguration(const CKqConfiguration&) = delete;
    CKqConfiguration& operator=(const CKqConfiguration&) = delete;

    int Create(const CKqString& name);
    // The extension tells the form; without one the file may have either.
    int AppendFile(const CKqString& name, const CKqString* key = nullptr);
    int Append(const CKqString& name, int binary, const CKqString* key = nullptr);
    int Append(const CKqTableListData& table); // every cell holds configuration text
    int _Parse(FILE* stream);
    int _Parse(const CKqString& text);
    int _ParseBinary(const CKqString& name, const CKqString* key = nullptr);
    int SaveAs(const CKqString& name, int binary, const CKqString* key = nullptr);
    int Save(const CKqString* key = nullptr) { return SaveAs(m_sFileName, m_bBinary, key); }

    void Empty();
    void DeleteLabel(const CKqString& label);
    void InsertLabel(const CKqString& label) { m_mapLabels[label]; }
    void Set(const CKqString& label, const CKqString& value); // the first parameter
    const CKqString* Get(const CKqString& label) const;
    int Get(const CKqString& label, CKqString& out) const;

    // The selected label and the next of its parameters.
    int SelectLabel(const CKqString& label) { return select(m_mapLabels.find(label)) != nullptr; }
    const CKqString* SelectFirstLabel() { return select(m_mapLabels.begin()); }
    const CKqString* SelectNextLabel();
    const CKqString* GetFirstParam();
    const CKqString* GetNextParam();
    int GetCurParamIndex() const { return selected() ? m_itParam - 1 : -1; }
    void SetCurParamPosition(int index) { m_itParam = index; }
    int GetCurSelLabelParamSize() const { return selected() ? int(m_itLabel->second.size()) : -1; }
    void AddParam(const CKqString& value) { InsertParam(GetCurSelLabelParamSize(), value); }
    void SetParam(int index, const CKqString& value);    // behind the last one: adds it
    void InsertParam(int index, const CKqString& value); // the same
    int GetFirst(CKqString& label, CKqString& params) { return copy(SelectFirstLabel(), label, params); }
    int GetNext(CKqString& label, CKqString& params) { return copy(SelectNextLabel(), label, params); }
    int GetCurrentLine(CKqString& line) const;
    // A second walk over the labels, which leaves the selection alone.
    const Params* GetFirstParams(CKqString& label);
    const Params* GetNextParams(CKqString& label);

private:
    using Labels = std::map<CKqString, Params>;

    bool selected() const { return m_itLabel != m_mapLabels.end(); }
    const CKqString* select(Labels::iterator label);
    int copy(const CKqString* selected, CKqString& label, CKqString& params) const;
    int parse(class CKqParser& parser);
    bool parseParams(CKqParser& parser, const CKqString& label, Params& params);
    bool store(CKqString label, Params params);
    CKqString text() const;

    static constexpr char m_sTextExt[] = "cfg", m_sBinaryExt[] = "bcf";

    int m_bUpperLabel;
    CKqString m_sFileName;
    int m_bBinary = 0;
    Labels m_mapLabels;
    Labels::iterator m_itLabel = m_mapLabels.end();
    int m_itParam = 0;
    Labels::iterator m_itParams = m_mapLabels.end();
};
