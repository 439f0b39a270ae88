/*
 * Supports tests that judge a picture widget by its views and by pixels on the screen. A test
 * describes the form with described() and entry(), puts files in place with install() and builds a
 * PicturePage from the description. widget() looks up "W" at each call and uses it unchecked, so
 * the form must have a widget of that name.
 */
#pragma once

#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/widget/CAtom.h"
#include "foundation/io/FileLib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/drawing/Drawing.h"
#include "samples/widgets/EBookPictures.h"
#include "samples/writer/Gif.h"
#include "samples/writer/Wav.h"
#include "support/TestForm.h"
#include "support/ViewsIn.h"
#include "widgets/ebook/EBookClasses.h"

#include <QDir>

inline QByteArray plainPicture(const QColor &colour, QSize size = {8, 8})
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(colour);
    return plat::png(image);
}

// A form that is open and drawn, with the picture widget W.
struct PicturePage : TestForm
{
    explicit PicturePage(sample::Form form, bool isBook = true) : TestForm(std::move(form))
    {
        // The id is set before open() and is the one install() uses, so both mean the same
        // documents folder.
        appSetting->setAppId("pictures");
        appSetting->setIsFolbry(isBook);
        open();
        bench.step();
    }

    // A form whose script has the text `log`.
    static sample::Form described(const QString &script = {})
    {
        sample::Form form;
        form.versions["__CEBookAttrib"] = 115;
        // The variable is declared ahead of the given script, which can therefore append to it
        // from its first line on.
        form.script.text = R"(var log = ""; )" + script;
        return form;
    }
    // The key belongs to the picture table of this form, so the entry is of use in the same form
    // only.
    static sample::ImageInfo entry(sample::Form &form, const QByteArray &bytes)
    {
        return {.key = form.gdi.add(sample::Picture{bytes, "picture"}), .fit = sample::ImageInfo::Stretched};
    }

    CAtom &widget() const { return *find<CAtom>("W"); }
    plat::View *view() const { return widget().getAtomView(); }
    QString log() const { return value("log").trimmed(); }
    QColor colour() const // in the middle of the widget
    {
        const QPointF middle = view()->map(view()->bounds().center(), nullptr);
        return bench.pixel(middle.x(), middle.y());
    }
    template <class Kind> QList<Kind *> all() const { return viewsIn<Kind>(view()); } // of the views in the widget

    // Needs no page, since it names the app itself. A file that cannot be written ends the whole
    // run, as the tests after it would fail for the wrong reason.
    static void install(const QString &name, const QByteArray &bytes) // as "@DOCUMENT:/name"
    {
        const QString path = AppManager::getAbsolutePath("pictures", "@DOCUMENT:/" + name);
        if (path.isEmpty() || !FileLib::makeFile(path, bytes))
            qFatal("There is no folder for documents");
    }
};
