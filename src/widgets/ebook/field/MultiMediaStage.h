#pragma once

#include <QList>
#include <QString>

#include <functional>
#include <memory>

class Attrib;
class CAtom;
class EBookImage;
class EBookImageAttrib;
class EBookMultiMediaAttrib;
class EBookTouch;
class MultiMediaTransfer;
struct MultiMediaContent;

namespace plat {
class View;
} // namespace plat

// Shows the content of a multimedia field in a text, picture or media widget, which the form knows nothing of.
class MultiMediaStage
{
public:
    explicit MultiMediaStage(const CAtom &field) : m_field(field) {}
    ~MultiMediaStage();
    Q_DISABLE_COPY(MultiMediaStage)

    // The functions that set a content fill an empty view, after clear().
    void setTextInfo(plat::View &view, const QString &text, std::function<void(const QString &)> edit);
    // Answers how many pictures have found no room.
    int setImageInfo(plat::View &view, const MultiMediaContent &content, const MultiMediaTransfer &files);
    void setVideoInfo(plat::View &view, const QString &filePath);
    void clear();

    EBookTouch *widget() const { return m_pWidget.get(); } // nullptr: nothing shows

private:
    const EBookMultiMediaAttrib &record() const;
    void host(std::shared_ptr<EBookTouch> widget, const std::shared_ptr<Attrib> &attrib, plat::View &view);
    int showGeneratedGrid(plat::View &view, const MultiMediaContent &content, const MultiMediaTransfer &files);
    void showPictures(plat::View &view, const std::shared_ptr<EBookImageAttrib> &attrib);
    void addPicture(EBookImageAttrib &attrib, const QString &path, const QByteArray &bytes, int stretch, QSizeF cell);

    const CAtom &m_field;
    std::shared_ptr<EBookTouch> m_pWidget;
    QList<int> m_pictureKeys; // places among the form's pictures, used anew for each record
};
