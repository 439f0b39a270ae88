#pragma once

#include "engine/widget/bases/FileValue.h"
#include "engine/widget/bases/Touch.h"
#include "platform/touch/Swipe.h"

#include <QImage>

#include <optional>

class PictureDisplay;
class ScanImageView;

namespace plat {
class Controller;
}

// The base of the fields that hold one picture: their frame, touches, viewer and the height that follows the picture.
class PictureField : public Touch
{
    STORED_CLASS(PictureField, Touch)
public:
    ~PictureField() override;

    void initControl() override;
    void closeAtom() override;
    bool hitTestEnded(const plat::Fingers &touches) override;

    // Turns `work(Field &, ...)` into a call-back for a later answer. The work gets the widget that shows this one's list
    // row by then, and is left out when the form or the record has gone.
    template <class Field, class Work> auto later(Work work)
    {
        return [find = finder(), work](auto &&...answer) {
            if (auto *field = dynamic_cast<Field *>(find()))
                std::invoke(work, *field, answer...);
        };
    }

protected:
    virtual void loadImage() {} // starts the input, or opens the viewer
    virtual bool takesClicks() const { return true; }
    virtual void tap(); // the user has tapped a picture that zooms
    virtual void deleteImage() {}
    // In a list the field that stands for the next picture; nullptr: there is none.
    virtual PictureField *nextPicture(plat::Swipe::Way) { return nullptr; }

    bool isJSONServer() const;
    void recordChanged() { ++m_nRecord; }

    PictureDisplay *framedDisplay() const; // with the border and the colour of the record; nullptr: there is no view
    // Gives the widget the height that the picture has at the widget's width, or without a picture its own height, and
    // moves the bound widgets by the change.
    void fitWidth(QSize picture, int margin = 0);
    void openViewer(const QByteArray &picture);
    void closeScanImageView();

    FileValue m_value{*this};

private:
    std::function<PictureField *()> finder(); // a LateTarget; nullptr also when another record has come
    QByteArray getSwipeImageData(plat::Swipe::Way way, int &row, int &column);
    void click(const plat::Finger *touch);

    QPointer<ScanImageView> m_scanImageView;     // belongs to the form's screen
    std::function<PictureField *()> m_findShown; // the field whose picture the viewer shows
    std::optional<int> m_fittedHeight;           // to which the bound widgets have moved; none: as designed
    int m_nRecord = 0;
};
