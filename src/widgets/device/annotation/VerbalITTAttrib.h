#pragma once

#include "engine/widget/bases/LookAttrib.h"

// The record of a widget that has a picture analysed.
class VerbalITTAttrib : public LookAttrib
{
    STORED_CLASS(VerbalITTAttrib, LookAttrib)
public:
    enum InputMethod { FromCamera, FromWidget, FromAddress, FromFile }; // the last two take an address or a file
    enum OutputMethod { ToWidget = 0, ToPage = 3 };

    void serialize(CArchiveX &archive) override;

    const QString &strApiKey() const { return m_strApiKey; }
    const QString &strDetectionType() const { return m_strDetectionType; } // as the service names it
    void setDetectionType(const QString &name);                            // in the words of service or designer
    int inputMethod() const { return m_nInputMethod; }
    int outputMethod() const { return m_nOutputMethod; }
    const QString &strInputValue() const { return m_strInputValue; }
    const QString &strOutputValue() const { return m_strOutputValue; }

private:
    QString m_strApiKey = "";
    QString m_strDetectionType = "TEXT_DETECTION";
    int m_nInputMethod = FromCamera;
    int m_nOutputMethod = ToWidget;
    QString m_strInputValue = "";
    QString m_strOutputValue = "";
};
