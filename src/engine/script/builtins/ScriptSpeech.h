#pragma once

#include "engine/script/DocumentLink.h"

#include <QList>
#include <QString>

class CAtom;

// Listens for a form's script: writes what the user says into a widget of the form, and shows on others how loud it is.
// The widgets have fixed names. The device has one microphone, which belongs to the form that asked last.
class ScriptSpeech
{
public:
    static ScriptSpeech &sharedInstance();

    void start(CScriptDoc *document);
    void stop(CScriptDoc *document);                    // nothing when another form listens
    static double levelOf(const QList<float> &samples); // decibels; -90.1 for silence
    static void sendDecibel(const DocumentLink &document, double level);
    static void setButtonExecute(CScriptDoc *document, bool isRunning); // which of the two buttons shows
    static CAtom *findAtom(CScriptDoc *document, const QString &name);  // nullptr: the form has no such widget

private:
    void heard(const QString &text);

    DocumentLink m_pDoc; // none while nobody listens
};
