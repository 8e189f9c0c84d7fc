/*
 * Shows a product's variants as a table whose columns depend on the product's attributes.
 * ProductVariantsBloc loads the rows as a list and keeps the attributes beside them, asking for
 * these again whenever rows are loaded. The table appears once the attributes are known; a product
 * with none gets a message to assign one instead. Captions and rows walk the same attribute array,
 * so each option lands under its attribute's name.
 */
import { Box } from '@mui/material';
import { Subject } from 'rxjs';
import type { LoginModule } from '../../../base/AppModule.ts';
import { ListBloc } from '../../../base/ListBloc.ts';
import type { Loaded } from '../../../base/Loaded.ts';
import { useBaseState } from '../../../base/useBaseState.ts';
import { useBloc } from '../../../base/useBloc.ts';
import { useTranslate } from '../../../base/useTranslate.ts';
import { decimalText } from '../../../toolkit/formats.ts';
import { CustomImage } from '../../../widget/CustomImage.tsx';
import { ListView } from '../../../widget/ListView.tsx';
import { CardShimmerWidget, ErrorPage } from '../../../widget/states.tsx';
import { ActiveStatusWidget, StatusWidget } from '../../../widget/StatusWidget.tsx';
import { UiStateWidget } from '../../../widget/UiStateWidget.tsx';
import type { Attribute, AttributeOption } from '../../attributes/Attribute.ts';
import { OptionColor } from '../../attributes/OptionColor.tsx';
import { storeVariables } from '../../Store.ts';
import { AddProductVariantsWidget } from '../AddProductVariantsWidget.tsx';
import type { Variants } from '../Product.ts';
import type { ProductTabProps } from './ProductTabProps.ts';
import { ProductRepo, type ProductAssignedAttributeData } from '../ProductRepo.ts';
import '../../../toolkit/fading.css';
import './ProductVariantsWidget.css';

class ProductVariantsBloc extends ListBloc<Variants, object> {
  /** The product's attributes, which are the columns. They are loaded again with the rows. */
  readonly attributes: Loaded<ProductAssignedAttributeData>;

  /**
   * The order of the steps matters: the subject exists before `super`, because `load` uses it, and
   * the attributes are created after it, because they need `this`. Only then are the two
   * connected.
   */
  constructor(login: LoginModule, { product, storeData }: ProductTabProps) {
    const ofProduct = { ...storeVariables(storeData), productId: product.id };
    const { getProductVariants, getProductAssignedAttributes } = login.get(ProductRepo);
    // A bridge between `load`, which is passed to `super` and cannot use `this` there, and the
    // attributes, which do not exist yet. It keeps no values, so a signal sent before anyone
    // listens is lost.
    const loads = new Subject<void>();
    super(login, {
      kind: 'PRODUCT_VARIANT',
      load: (request) => {
        // Sent for each request for rows, further pages included, before the rows themselves are
        // asked for.
        loads.next();
        return getProductVariants({ ...ofProduct, ...request });
      },
    });
    // Must stand before the next line, which reads `refetch` from it.
    this.attributes = this.keepsFresh(() => getProductAssignedAttributes(ofProduct));
    this.listen(loads, this.attributes.refetch);
    // With the first attribute there can be variants.
    this.hears('ATTRIBUTE', this.attributes.reload);
  }
}

/** How wide a column of the table is, in pixels. */
const COLUMN = 110;

/** The variants of a product, as a table with a column for each of its attributes. */
export function ProductVariantsWidget(props: ProductTabProps) {
  const { product, storeData } = props;
  const { translate, navigate } = useBaseState();
  const bloc = useBloc((login) => new ProductVariantsBloc(login, props));
  // What kept them from loading has kept the rows, too; those load both again.
  const attributesWithRows = { state: bloc.attributes.state, reload: bloc.reload };
  // The width is one column for each attribute and five for the fixed ones: image, regular price,
  // price, out of stock and status. With two attributes that is 110 * 7 + 64 = 834 pixels. A
  // change to the fixed columns has to be made in this sum, in the captions and in the rows alike.
  // The editor gets the loaded attributes as `bloc.attributes`, not the array drawn here, so it
  // can follow a refetch.
  return (
    <UiStateWidget loaded={attributesWithRows} placeholder={<CardShimmerWidget />}>
      {({ attributes }) =>
        attributes.length ? (
          <Box
            className="fading variants"
            sx={{ display: 'contents', '& [role=list]': { width: COLUMN * (attributes.length + 5) + 64 } }}
          >
            <ListView
              bloc={bloc}
              header={<Captions attributes={attributes} />}
              row={(variant, { onEdit }) => (
                <ProductVariantsItemWidget
                  variant={variant}
                  attributes={attributes}
                  symbol={storeData.store.currency.symbol}
                  onTap={onEdit}
                />
              )}
              openEditor={(variant) =>
                navigate(AddProductVariantsWidget, { product, storeData, variant, attributes: bloc.attributes })
              }
              missing={translate('variants')}
              addLabel={translate('add_variant')}
            />
          </Box>
        ) : (
          <ErrorPage error={translate('product_text_assign_attribute')} />
        )
      }
    </UiStateWidget>
  );
}

/** The names of the columns. They stay in sight while the rows are scrolled. */
function Captions({ attributes }: { attributes: readonly Attribute[] }) {
  // The spans must keep the order and the number of the cells in ProductVariantsItemWidget, since
  // nothing else ties a caption to its cell.
  const translate = useTranslate();
  return (
    <div className="variant variant-captions">
      <span>{translate('image')}</span>
      {attributes.map(({ id, name }) => (
        <span key={id}>{name}</span>
      ))}
      <span>{translate('regular_price')}</span>
      <span>{translate('price')}</span>
      <span>{translate('out_of_stocks')}</span>
      <span className="variant-status">{translate('status')}</span>
    </div>
  );
}

/**
 * `attributes` are those of the product, not of the variant, so that each row has the same
 * columns.
 */
type RowProps = { variant: Variants; attributes: readonly Attribute[]; symbol: string; onTap?: () => void };

/** It is plain HTML with a style sheet, since rows are made while the list is scrolled. */
function ProductVariantsItemWidget({ variant, attributes, symbol, onTap }: RowProps) {
  const translate = useTranslate();
  // Finds the variant's option by the attribute's id. It is undefined when the variant has none
  // for that attribute, for instance one assigned later; the cell is then empty but still there,
  // so the cells after it stay under their captions.
  const optionOf = ({ id }: Attribute) => variant.attributes.find(({ attribute }) => attribute.id === id)?.option;
  return (
    <button className="variant" onClick={onTap}>
      <span>
        <CustomImage media={variant.media} width={60} size="size100x100" />
      </span>
      {attributes.map((attribute) => (
        <span key={attribute.id}>
          <OptionCell attribute={attribute} option={optionOf(attribute)} />
        </span>
      ))}
      <span>{variant.regularPrice && symbol + decimalText(variant.regularPrice)}</span>
      <span>{symbol + decimalText(variant.price)}</span>
      <span>
        {variant.isOutOfStock && <StatusWidget color="var(--error)">{translate('out_of_stock')}</StatusWidget>}
      </span>
      <span className="variant-status">
        <ActiveStatusWidget status={variant.status} />
      </span>
    </button>
  );
}

function OptionCell({ attribute, option }: { attribute: Attribute; option?: AttributeOption }) {
  // Only a color palette with an option gets a swatch. Others show the option's value as text, and
  // a missing option gives undefined, which React renders as nothing. As a swatch has no text, its
  // label is given to screen readers.
  if (attribute.uiElement !== 'color-palette' || !option) return option?.value;
  return (
    <span role="img" aria-label={option.label} style={{ display: 'flex' }}>
      <OptionColor value={option.value} size={24} />
    </span>
  );
}
