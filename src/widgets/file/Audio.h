#pragma once

#include "engine/roles/OpenInput.h"
#include "engine/widget/ScriptMember.h"
#include "widgets/file/FileField.h"

class AudioPlayerView;
class QTemporaryDir;

namespace plat {
struct Sounds;
}

// One button that records a voice clip, stops that and plays the clip. A character field holds the name of a file in the
// app's folder, any other field the clip itself, packed.
class Audio : public FileField, public OpenInput
{
    STORED_CLASS(Audio, FileField)
public:
    Audio();
    ~Audio() override;

    QByteArray getFileData() const; // packed; empty: no clip
    void setFileData(const QByteArray &packed) override;
    RecordFile recordFile() const override;
    void finishInput() override;
    void beginNextRecord() override;
    bool carriesFile() const override;
    bool isMissingInput() const override;

    bool clearContent(bool isLoadFieldEmpty, bool isNotClearValue) override;
    void initControl() override;
    bool loadEnding() override;
    int saveEnding(int result) override;
    void closeAtom() override;
    bool actionAtomExecute(CAtom *sender) override;
    void drawItem() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

private:
    bool isCharType() const { return m_pAttrib && m_pAttrib->isCharType(); }
    QString getFilePathForRawType();
    QString newFileName() const;
    QString pathOf(const QString &fileName) const; // "" for ""
    QString nameInField() const;                   // nameInField() and putNameInField() are for a character field
    void putNameInField(const QString &fileName);
    void copyClip();
    void setClip(const QString &file); // replaces the clip that plays or is being recorded; "": none
    void setTapPlays(bool plays);
    bool hasLoadedClip();
    bool showRow();
    void keepInRow(const QByteArray &packed);
    void onTap();
    void record();
    void stopRecording();
    void dropRecorder();
    void playAudio();
    void stopAudio();
    AudioPlayerView *shownPlayer() const;
    void deleteRecordingFile();

    ScriptResult get_ItemProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_ItemProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_AudioAction(int id, const CVarArrayX &args, VariantX &value);

    static const ScriptMember<Audio> s_members[];
    static const ScriptAction<Audio> s_actions[];
    std::unique_ptr<plat::Sounds> m_recorder; // exists while the widget records
    std::unique_ptr<QTemporaryDir> m_folder;  // for this widget alone: another open form may have one of this name
    QString m_strRecorderFile;
    QByteArray m_shownFile;  // of the row that the widget shows, as stored
    QString m_strFile;       // of the clip
    QString m_strFileName;   // what a character field names
    QByteArray m_unreadable; // stored bytes that gave no clip; they are saved again as they came
    QPointer<AudioPlayerView> m_audioPlayer;
    bool m_bTapPlays = false; // true: a tap plays; false: it records, or stops the recording
    // What scripts and action buttons go by. The user's button differs after a save, when it records anew, and with a
    // clip that a server has handed over, which it plays.
    bool m_bHasClip = false;
};
