/*
 * Lists the trades in the order of their codes, which begin at 2: "Building", at index 1, has code
 * 3, so an insertion shifts the codes after it.
 */
#include "store/market/StoreBusinessType.h"

#include "platform/io/Bundle.h"

QStringList StoreBusinessType::labels()
{
    QStringList all;
    for (const char *key :
         {"Manufacturing", "Building", "Wholesale, trade", "Retail", "Transport", "IT, internet",
          "Printing, publishing", "Schools", "Food, hotels", "Banks, insurance", "Real estate", "Media",
          "Health, welfare", "Public administration", "Associations", "Sport, leisure", "Culture", "Other services"})
        all << ' ' + plat::Bundle::text(key) + "  ";
    return all;
}
