#pragma once

#include "engine/widget/bases/InputScndAttrib.h"

// The record of a widget that shows and scans codes.
class LumoCodeAttrib : public InputScndAttrib
{
    STORED_CLASS(LumoCodeAttrib, InputScndAttrib)
public:
    enum FunctionKind { Generate = 1 }; // shows the code of its input when the form starts

    void serialize(CArchiveX &archive) override;

    int functionKind() const { return m_nFunctionKind; }
    const QString &inputValue() const { return m_strInputValue; }   // a widget's name, or the text itself
    const QString &outputValue() const { return m_strOutputValue; } // the widget for a scanned text

private:
    int m_nFunctionKind = 0;
    QString m_strInputValue;
    QString m_strOutputValue;
};
