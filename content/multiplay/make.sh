#!/bin/sh
# Makes the pictures of the co-op lobby from pictures of the game itself; needs ffmpeg. Run it in the checkout
# after
#     GALLERY_SIZE=1280x1120 GALLERY=coop-pictures ctest --test-dir build/test -R gallery
set -e
to=content/Assets/2D/Texture/Multiplay
mkdir -p $to/CharaImage $to/AppealImage $to/BackgroundImage

# $1: picture, $2: folder, $3: ffmpeg's filter.
make() {
    ffmpeg -y -loglevel error -i build/gallery/1280x1120/coop-pictures-$1.png -vf "$3" -pix_fmt rgb24 -pred mixed \
        $to/$2/Multiplay_$1.png
}
middle="crop=iw:iw*9/16"
for event in 601 602; do
    # As tall as the lobby shows the picture on a screen of 4:3. Wider screens show its middle.
    make Chara_$event CharaImage "scale=1080:-1,crop=1080:920:0:8"
    make Appeal_$event AppealImage "$middle,scale=680:-1,crop=680:226:0:(ih-oh)*0.3"
done
# Blurred, as everything else in the lobby lies over the background.
for place in 01 02; do
    make Bg_$place BackgroundImage "$middle,gblur=sigma=5"
done
