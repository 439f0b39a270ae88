#pragma once

#include "engine/widget/bases/Touch.h"
#include "platform/services/Cameras.h"
#include "widgets/attachment/CDocInfo2.h"
#include "widgets/attachment/SignalSubject.h"

#include <QHash>

#include <optional>

// A paper clip that lists the documents of the form's record, shows them, and adds pictures, which are saved with the
// record. The input that its reference variable names gives the code under which they are kept.
class Signal : public Touch
{
    STORED_CLASS(Signal, Touch)
public:
    ~Signal() override { closeSubjectView(); }
    bool clearContent(bool isLoadFieldEmpty, bool isNotClearValue) override;
    void initControl() override;
    void loadEnding() override;
    bool saveEnding(int result) override;
    void saveFinished(SaveOutcome outcome) override;
    void closeAtom() override;
    void drawItem() override;
    bool hitTestEnded(const plat::Fingers &touches) override;

private:
    std::optional<CDocInfo2> fillDocInfo() const;
    QString documentCode() const;
    QRectF getRectImage() const;
    void setSubjectList(const QList<SignalSubject> &documents);
    QList<SignalSubject> documents() const; // of the present record
    template <class Call> auto forThisList(Call call) const;

    void showSubjectList();
    void openSubject(const SignalSubject &document);
    void closeSubjectView();

    bool isEnableAddImage() const;
    void askForSource();
    void showPicker(plat::Cameras::Source source);
    void askForTitle(const QImage &image);
    void saveSignalSubject(const QString &title, const QImage &image);
    bool setFlag();
    qint64 lastSeriAtSubjectList() const;

    QList<SignalSubject> m_subjectList;
    QString m_strListCode;                                      // to which the list belongs
    QHash<QString, QList<SignalSubject>> m_unwritten;           // what a saved record still lacks, by its document code
    std::shared_ptr<int> m_pListLife = std::make_shared<int>(); // ends when the list is replaced; late answers watch it
    QPointer<plat::View> m_dummyView;                           // the viewer; belongs to the view that it stands in
};
