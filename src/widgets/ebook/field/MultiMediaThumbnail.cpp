/*
 * Chooses, scales and stores the small picture of a multimedia field. settingThumbnail() picks the
 * source from the content or the database and sends new pictures through trimmed(). load() and
 * save() both find their record by placeOf(), so they mean the same database field. Where there is
 * no such place, load() answers a null picture and save() reports success. Nothing is kept here
 * between calls.
 */
#include "widgets/ebook/field/MultiMediaThumbnail.h"

#include "engine/app/AppSetting.h"
#include "engine/data/DBInfo.h"
#include "engine/data/DBMaster.h"
#include "engine/data/DataNotice.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "engine/document/VudirERer.h"
#include "engine/widget/CAtom.h"
#include "platform/drawing/Drawing.h"
#include "widgets/ebook/field/EBookMultiMediaAttrib.h"
#include "widgets/ebook/field/MultiMediaContent.h"
#include "widgets/ebook/field/MultiMediaTransfer.h"
#include "widgets/ebook/picture/PictureEffects.h"

#include <QPainter>

namespace MultiMediaThumbnail {

namespace {

// Where the database keeps the thumbnail of the present record.
struct Place
{
    // Refers to what the app setting handed out, so a Place is meant for the call that made it.
    DataSourceInfo &source;
    QString table, field, where;
    RequestInfo info;
};

std::optional<Place> placeOf(const CAtom &field)
{
    const auto *attrib = field.getAttrib<EBookMultiMediaAttrib>();
    VudirERer *document = field.getDocument();
    if (attrib->thumbnailDBFieldName.isEmpty() || !field.getDBMaster() || !document || !document->appSetting())
        return std::nullopt;
    DataSourceInfo *source = document->appSetting()->getDataSourceInfoWithDBIndex(attrib->getDBIndex());
    const QString table = field.getDBInfo(DBInfo::Table);
    // The condition is built with the bare table name, and the owner is put before the name later.
    // An empty condition would point to no particular record, so it counts as no place.
    const QString where = field.getExternalWhere(table);
    if (!source || where.isEmpty())
        return std::nullopt;
    return Place{*source, source->owner() + table, attrib->thumbnailDBFieldName, where,
                 RequestInfo(document->modelUID(), document->getFormTitle(), "atomVar")};
}

} // namespace

QImage load(const CAtom &field)
{
    const std::optional<Place> place = placeOf(field);
    if (!place)
        return {};
    // One arg() call fills the three marks in a single pass, so a %1 within the condition stays as
    // it is; chained calls would replace it.
    const QString sql = QStringLiteral("SELECT %1 FROM %2 WHERE %3").arg(place->field, place->table, place->where);
    return plat::decoded(DbHandler(field.appSetting()).openBlob(sql, place->source, place->info));
}

// May change the content: a chosen image is reset to -1 if the kind is not Images, and falling
// back on the first image sets it to 0. A stored thumbnail comes back as it is, without trimmed().
QImage settingThumbnail(const CAtom &field, MultiMediaContent &content, const MultiMediaTransfer &files,
                        bool mayTakeStored)
{
    const auto *attrib = field.getAttrib<EBookMultiMediaAttrib>();
    if (!attrib || !attrib->createThumbnail)
        return {};
    const bool isImages = content.selectedType == MultiMediaContent::Images;
    QByteArray source;
    if (content.thumbnailCut != -1 && isImages)
        source = files.picture(content, content.thumbnailCut);
    else if (content.thumbnailCut != -1)
        content.thumbnailCut = -1;
    else if (!content.thumbnailFilePath.isEmpty())
        source = files.fileBytes(content.thumbnailFilePath);
    else if (!attrib->thumbnailDBFieldName.isEmpty() && mayTakeStored)
        return load(field);
    // Also reached when the chosen image or the file gave no bytes: a choice of 5 without a
    // picture becomes 0, and write() then leaves out the path of the thumbnail.
    if (source.isEmpty() && isImages) {
        content.thumbnailCut = 0;
        source = files.picture(content, 0);
    }
    return trimmed(plat::decoded(source), attrib->thumbnailSize, attrib->trimmingType);
}

QImage trimmed(const QImage &picture, QSizeF size, int trimmingType)
{
    const bool cuts = trimmingType == EBookMultiMediaAttrib::CutCentre;
    // The product catches an infinite side, which passes the comparisons; a side that is not a
    // number fails them.
    const bool hasSize = size.width() >= 1 && size.height() >= 1 && std::isfinite(size.width() * size.height());
    if (picture.isNull() || !hasSize || (!cuts && trimmingType != EBookMultiMediaAttrib::Resize))
        return {};
    // For 100 by 100 out of a picture of 400 by 300, CutCentre keeps the middle 300 by 300, from
    // 50 on at the left. Resize keeps the whole picture, which is then squeezed into the size
    // without regard to its proportions.
    QRectF kept({}, cuts ? size.scaled(picture.size(), Qt::KeepAspectRatio) : QSizeF(picture.size()));
    kept.moveCenter(QRectF(picture.rect()).center());
    return PictureEffects::drawn(size, [&](QPainter &painter) {
        // The device may have more pixels than the size has units, so the scaling goes by pixels
        // and drawImage() fits the result to the size.
        const QSize pixels(painter.device()->width(), painter.device()->height());
        painter.drawImage(QRectF({}, size),
                          picture.copy(kept.toRect()).scaled(pixels, Qt::IgnoreAspectRatio, Qt::SmoothTransformation));
    });
}

// True also stands for having nothing to do: no place for the thumbnail, or a field that makes
// none.
bool save(const CAtom &field, const QImage &thumbnail)
{
    std::optional<Place> place = placeOf(field);
    if (!place || !field.getAttrib<EBookMultiMediaAttrib>()->createThumbnail)
        return true;
    place->info.pTransXMgr = field.getDBMaster()->getTransXMgr(); // the thumbnail is saved with its record
    // A null picture is passed as empty bytes, which takes the place of the stored thumbnail.
    if (DbHandler(field.appSetting())
            .executeBlob(thumbnail.isNull() ? QByteArray() : plat::png(thumbnail), "InputImageAtom",
                         field.getProperVar(), field.getAttrib()->getDBIndex(), place->table, place->field,
                         place->where, place->source, place->info))
        return true;
    tellNotSaved(place->source);
    return false;
}

} // namespace MultiMediaThumbnail
