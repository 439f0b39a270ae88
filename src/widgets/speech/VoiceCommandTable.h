#pragma once

#include <QList>
#include <QString>

class CArchiveX;

// The words by which a user starts the animations of a form.
class VoiceCommandTable
{
public:
    void serialize(CArchiveX &archive);
    // The animation's name of the last command whose subject or verb is in the text; "": none.
    QString commandFor(const QString &text) const;

private:
    struct VoiceCommand
    {
        QString m_strSubjectText;
        QString m_strVerbText;
        QString m_strCommandText;
    };

    QList<VoiceCommand> m_listvoiceCommand;
};
