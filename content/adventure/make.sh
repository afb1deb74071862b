#!/bin/sh
# Makes the pictures that stories show from pictures of the game itself; needs ffmpeg, ImageMagick, and the fonts of the
# package fonts-seto. Run it in the checkout after
#     GALLERY=story-pictures ctest --test-dir build/test -R gallery
set -e
colors="split[a][b];[a]palettegen[p];[b][p]paletteuse=dither=none"
from=build/gallery/story-pictures
to=content/adventure

# $1: picture, $2: its new place.
save() {
    ffmpeg -y -loglevel error -i "$1" -vf "$colors" "$2"
}

# An old photograph: its paper, and the corner that was torn off with a face.
paper="#F3E9D2" table="#4A382E"
convert $from-Photo.png -modulate 100,70 -fill "#E8C088" -colorize 14 -resize 1208x680! -bordercolor "$paper" \
    -border 36x20 -fill "$paper" -draw "path 'M 762,0 L 778,70 L 750,150 L 772,236 L 752,318 L 828,366 L 930,344 L 1010,380 L 1120,354 L 1280,386 L 1280,0 Z'" \
    -fill "$table" -draw "path 'M 780,0 L 794,66 L 768,150 L 790,240 L 772,306 L 836,346 L 932,324 L 1014,360 L 1122,334 L 1280,364 L 1280,0 Z'" \
    build/gallery/photo.png
save build/gallery/photo.png $to/Still_Photo.png
# Somebody who has just learnt to write wrote on its back.
convert -size 1280x720 xc:"$paper" -font SetoFont -fill "#5A5560" -gravity center \
    -pointsize 92 -annotate -4x-4+250-210 "四月一日" -pointsize 112 -annotate -3x-3+250-50 "また、ここで" \
    -fill "$table" -draw "gravity NorthWest path 'M -1,-1 L 500,-1 L 486,66 L 512,150 L 490,240 L 508,306 L 444,346 L 348,324 L 266,360 L 158,334 L -1,364 Z'" \
    build/gallery/photo.png
save build/gallery/photo.png $to/Still_PhotoBack.png

for picture in Bg_Street Still_Harbour Still_Departure Still_WayHome; do
    save $from-${picture#*_}.png $to/$picture.png
done
